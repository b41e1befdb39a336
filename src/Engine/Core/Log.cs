namespace Engine;

/// <summary>Logs the errors that nobody else can handle.</summary>
public static class Log
{
    /// <summary>Raised for errors, on the thread that logs them.</summary>
    public static event Action<string>? Written;

    /// <summary>Raised for messages of every level, on the thread that logs them.</summary>
    public static event Action<string, LogLevel>? Received;

    /// <summary>Something that is no fault, but may explain one.</summary>
    public static void Note(string text) => Write(text, LogLevel.Log);

    public static void Error(string text) => Write(text, LogLevel.Error);

    public static void Write(string text, LogLevel level)
    {
        Print(text);
        try
        {
            if (level is not (LogLevel.Log or LogLevel.Warning)) Written?.Invoke(text);
            Received?.Invoke(text, level);
        }
        catch (Exception failure)
        {
            Print($"A listener of the log failed: {failure}");
        }
    }

    /// <summary>Tells only whoever has started the program.</summary>
    public static void Print(string text)
    {
        try
        {
            Console.Error.WriteLine(text);
        }
        catch (IOException)
        {
            // Desktops keep this output in a file. When its disk is full nobody can be told, and the game must go on.
        }
    }
}
