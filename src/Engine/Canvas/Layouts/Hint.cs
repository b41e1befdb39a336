namespace Engine;

/// <summary>What a box asks of the row, column or fit around it. Values below 0 ask for nothing.</summary>
public sealed class Hint : Component
{
    [FromTemplate] public Vector2 Least { get => least; set => Set(ref least, value); }
    [FromTemplate] public Vector2 Wanted { get => wanted; set => Set(ref wanted, value); }

    /// <summary>The box's share of the room that is left over.</summary>
    [FromTemplate] public Vector2 Stretch { get => stretch; set => Set(ref stretch, value); }

    /// <summary>Leaves the box out of the layout.</summary>
    [FromTemplate] public bool Ignore { get; set => Set(ref field, value); }

    Vector2 least = new(-1), wanted = new(-1), stretch;

    void Set<T>(ref T field, T value)
    {
        field = value;
        if (On) Layout.Mark(Node);
    }

    internal override void Switched(bool on) => Layout.Mark(Node);
}
