namespace ContentBuilder.Sounds;

/// <summary>A fault in a sound's source; the message begins with file and line.</summary>
public sealed class SoundException(string file, int line, string fault) : Exception($"{file}({line}): {fault}");
