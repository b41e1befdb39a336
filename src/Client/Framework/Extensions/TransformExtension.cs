namespace Varnel.Ostrel;

public static class TransformExtension
{
    /// <summary>The first child of exactly this name, which may hold a "/".</summary>
    public static Node? GetChildByName(this Node node, string name) => node.Children.FirstOrDefault(child => child.Name == name);

    /// <summary>Turns a drawing to its other side, and keeps what lies in front of it in front.</summary>
    public static void FlipX2D(this Node node, bool flip)
    {
        node.Angles = node.Angles with { Y = flip ? 180 : 0 };
        var depth = Math.Abs(node.Scale.Z);
        node.Scale = node.Scale with { Z = flip ? -depth : depth };
    }

    /// <summary>Puts the node and all below it on a layer that cameras can hide.</summary>
    public static void SetLayerName(this Node node, string layerName)
    {
        node.Layer = layerName;
        foreach (var child in node.Children) child.SetLayerName(layerName);
    }

    /// <summary>Puts a visible copy of a hidden template in place.</summary>
    public static T Spawn<T>(this T template, Node? parent) where T : Component
    {
        var copy = template.Clone(parent);
        copy.Node.Active = true;
        return copy;
    }

    /// <inheritdoc cref="Spawn{T}(T, Node)"/>
    public static Node Spawn(this Node template, Node? parent)
    {
        var copy = template.Clone(parent);
        copy.Active = true;
        return copy;
    }

    /// <summary>
    /// Puts a visible copy beside a hidden template for each value, in place of all that stood there. For lists so short that each
    /// element has a widget of its own.
    /// </summary>
    public static List<(TWidget Widget, TValue Value)> Repeat<TWidget, TValue>(this TWidget template, IEnumerable<TValue> values)
        where TWidget : Component
    {
        var parent = template.Node.Parent!;
        foreach (var old in parent.Children.Where(child => child != template.Node)) old.Destroy();
        return [.. values.Select(value => (template.Spawn(parent), value))];
    }

    public static void RemoveChildren(this Node node)
    {
        foreach (var child in node.Children) child.Destroy();
    }
}
