namespace Desktop;

/// <summary>The program can't start. The message is one sentence for whoever has tried.</summary>
sealed class StartException(string message) : Exception(message);
