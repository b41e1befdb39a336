namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto.Platform;

// The device's side of the push service.
partial class NotificationHandler
{
    const double Pause = 2;

    /// <summary>Above what the service lets an answer wait.</summary>
    const int Timeout = 60;

    readonly SerialDisposable listening = new();

    /// <summary>Gets a token from the push service and listens there until <see cref="EndRemote"/>.</summary>
    /// <param name="service">Its address; empty where there is none.</param>
    public void InitializeRemote(string service)
    {
        EndRemote();
        if (service == "") return;

        var end = new CancellationTokenSource();
        listening.Disposable = Disposable.Create(end.Cancel);
        ListenAsync(service, end.Token).Forget(end.Token);
    }

    /// <summary>Nobody is signed in here any more.</summary>
    public void EndRemote() => listening.Disposable = null;

    /// <summary>A service that has begun anew, or couldn't be reached, is asked for a token again.</summary>
    async Task ListenAsync(string service, CancellationToken end)
    {
        for (var isKnown = false; ; await Wait.RealSeconds(Pause, end))
        {
            using var request = new WebRequest(service)
            {
                Method = isKnown ? "GET" : "POST",
                Headers = { ["Authorization"] = $"Bearer {Token}" },
                Timeout = Timeout,
            };
            await request.SendAsync(end);
            if (request.Failure != Failure.None) isKnown = false;
            else if (isKnown)
                foreach (var message in PushMessages.Parser.ParseFrom(request.Bytes).Messages) OnMessageReceived(message.Data.AsReadOnly());
            else
            {
                OnTokenReceived(request.Text);
                isKnown = true;
            }
        }
    }
}
