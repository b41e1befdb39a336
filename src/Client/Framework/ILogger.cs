/*
 * Defines a log target for messages, tagged warnings and errors, and exceptions.
 */
namespace Corvel;

public interface ILogger
{
    void Log(string message);
    void LogWarning(string tag, string message);
    void LogError(string tag, string message);
    void LogException(Exception error);
}
