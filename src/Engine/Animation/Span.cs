namespace Engine;

/// <summary>What a track does for a while.</summary>
public sealed class Span
{
    [FromTemplate] string name = "";
    [FromTemplate] double length;

    /// <summary>Unless told, that of its clip.</summary>
    public string Name => name != "" ? name : Clip?.Name ?? "";

    [FromTemplate] public double Start { get; internal set; }

    /// <summary>Unless told, that of what it plays.</summary>
    public double Length { get => length > 0 ? length : Clip?.Length ?? 0; internal set => length = value; }

    [FromTemplate] public Clip? Clip { get; internal set; }
    [FromTemplate] public SpanAction? Action { get; internal set; }

    internal double End => Start + Length;

    /// <summary>The timeline stands in it and has told so.</summary>
    internal bool Entered { get; set; }

    internal Span Copy()
    {
        var copy = new Span { name = name, length = length, Start = Start, Clip = Clip };
        if (Action == null) return copy;

        var fields = Fields.Of(Action.GetType());
        copy.Action = (SpanAction)fields.New();
        fields.Copy(Action, copy.Action);
        copy.Action.Span = copy;
        return copy;
    }
}
