namespace Desktop;

/// <summary>The program can't start. The message is one sentence for whoever has tried.</summary>
/// <param name="notice">What the window says above it, if that isn't the usual.</param>
sealed class StartException(string message, string? notice = null) : Exception(message)
{
    public string? Notice => notice;
}
