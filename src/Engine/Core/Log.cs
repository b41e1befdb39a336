namespace Engine;

/// <summary>Where faults are written down that nobody else can handle.</summary>
public static class Log
{
    /// <summary>Called on the thread that reports.</summary>
    public static event Action<string>? Written;

    /// <summary>Something that is no fault, but may explain one.</summary>
    public static void Note(string text) => Console.Error.WriteLine(text);

    public static void Error(string text)
    {
        Console.Error.WriteLine(text);
        try
        {
            Written?.Invoke(text);
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine($"A listener of Log.Written failed: {failure}");
        }
    }
}
