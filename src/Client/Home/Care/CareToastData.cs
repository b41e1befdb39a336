namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Room;

/// <summary>A waiting toast that shows the care steps. It stays longer at the end of a cycle.</summary>
public sealed record CareToastData(ToastType Type, string Message, CareStatus Status)
    : ToastData(Type, ToastTag.None, Status.NextStep == 0 ? 5 : 3, Message)
{
    public override async Task<ToastLayer> OpenAsync(LayerHandler layers)
    {
        if (Type == ToastType.Progress)
        {
            var gauge = await layers.OpenAsync<CareProgressHeader>();
            gauge.Setup(Message, DisplayTime, ToastTag.None);
            gauge.SetProgress(Status, animation: true);
            return gauge;
        }

        var toast = await layers.OpenAsync<CareProgressToast>();
        toast.Setup(Message, DisplayTime, ToastTag.None, Type);
        toast.SetProgress(Status);
        return toast;
    }
}
