/*
 * Passes each message to the engine's log at a matching level, with the tag in front of warnings
 * and errors, and exceptions in full.
 */
namespace Varnel.Ostrel;

public sealed class DevelopLogger : ILogger
{
    public void Log(string message) => Engine.Log.Note(message);

    public void LogWarning(string tag, string message) => Engine.Log.Write($"{tag}: {message}", LogLevel.Warning);

    public void LogError(string tag, string message) => Engine.Log.Error($"{tag}: {message}");

    public void LogException(Exception error) => Engine.Log.Write(error.ToString(), LogLevel.Exception);
}
