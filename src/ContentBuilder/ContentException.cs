namespace ContentBuilder;

/// <summary>A fault in a source file, told as "file:line: what".</summary>
public sealed class ContentException(string file, int line, string fault) : Exception($"{file}:{line}: {fault}");
