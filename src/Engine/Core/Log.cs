namespace Engine;

public static class Log
{
    /// <summary>Hears each line with its kind. Without a listener, errors go to the error output.</summary>
    public static event Action<LogKind, string>? Written;

    public static void Error(string text) => Write(LogKind.Error, text);

    public static void Warn(string text) => Write(LogKind.Warning, text);

    public static void Info(string text) => Write(LogKind.Info, text);

    static void Write(LogKind kind, string text)
    {
        if (Written != null) Written(kind, text);
        else if (kind != LogKind.Info) Console.Error.WriteLine(text);
    }
}
