namespace Varnel.Ostrel;

/// <summary>The tag of a log and, if it has one, its file, whose folder is made at once.</summary>
public sealed class TypeLogger
{
    public TypeLogger(string tag, string outputPath)
    {
        Tag = tag;
        OutputPath = outputPath;
        if (Path.GetDirectoryName(outputPath) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
    }

    public string Tag { get; }
    public string OutputPath { get; }
    public bool Output => OutputPath != "";
}
