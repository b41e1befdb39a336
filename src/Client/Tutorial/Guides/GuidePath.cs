namespace Varnel.Ostrel.Tutorial;

/// <summary>A node of a template, by its path below the root.</summary>
public sealed record GuidePath(string Template, string Path)
{
    /// <param name="copy">On the root of a copy of the template.</param>
    public Box In(Component copy) =>
        copy.Node.Find(Path) as Box ?? throw new InvalidOperationException($"{Template} has no '{Path}'");
}
