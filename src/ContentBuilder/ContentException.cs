namespace ContentBuilder;

/// <summary>An error in a source file, reported as "file:line: what".</summary>
public sealed class ContentException(string file, int line, string fault) : Exception($"{file}:{line}: {fault}");
