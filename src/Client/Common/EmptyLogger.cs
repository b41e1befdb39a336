namespace Varnel.Ostrel;

/// <summary>Keeps release builds silent, but for failures.</summary>
public sealed class EmptyLogger : ILogger
{
    public void Log(string message) { }

    public void LogWarning(string tag, string message) { }

    public void LogError(string tag, string message) { }

    public void LogException(Exception error) => Engine.Log.Error(error.ToString());
}
