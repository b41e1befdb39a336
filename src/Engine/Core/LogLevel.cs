/*
 * Log.Write raises Written for every level except Log and Warning.
 */
namespace Engine;

public enum LogLevel { Error, Assert, Warning, Log, Exception }
