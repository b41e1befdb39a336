namespace Engine;

public static class Cloning
{
    /// <summary>Clones the component's whole node and gives the same component of the copy.</summary>
    public static T Clone<T>(this T component, Node? parent = null) where T : Component
    {
        if (component.Live() == null) return component;

        var node = component.Node;
        var copy = node.CloneOutside();
        var twin = (T)copy.Components[node.Components.IndexOf(component)];
        node.Place(copy, parent);
        return twin;
    }
}
