namespace Varnel.Ostrel.Develop;

using System.Text.Json;

/// <summary>Posts errors to the webhook of a team chat, but not the same one twice in a row.</summary>
public sealed class ChatBot(string url, string buildNo, string? username, string icon, string branch)
{
    const int ComparedLength = 250;
    const string Red = "#D00000";

    string? lastError;
    string lastStackTrace = "";

    public void Post(string error, string stackTrace, string customInfo)
    {
        if (error == lastError && stackTrace.StartsWith(lastStackTrace, StringComparison.Ordinal)) return;

        lastError = error;
        lastStackTrace = stackTrace[..Math.Min(stackTrace.Length, ComparedLength)];
        var text = $"build no: {buildNo} / branch: {branch} / {customInfo}\nos: {Device.Os} / model: {Device.Model}\n{error}";
        SendAsync(new(username ?? "", icon, text, [new(stackTrace, Red)])).Forget();
    }

    async Task SendAsync(PostData data)
    {
        using var request = new WebRequest(url) { Method = "POST", Body = JsonSerializer.SerializeToUtf8Bytes(data) };
        request.Headers["Content-Type"] = "application/json; charset=UTF-8";
        await request.SendAsync();

        // No error, which might be reported in turn; and without the address, which is a secret.
        if (request.Failure != Failure.None) Log.Write($"A report didn't reach the chat (status {request.Status})", LogLevel.Warning);
    }

    sealed record PostData(string username, string icon_emoji, string text, Attachments[] attachments);

    sealed record Attachments(string text, string color);
}
