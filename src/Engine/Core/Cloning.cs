namespace Engine;

public static class Cloning
{
    /// <summary>Clones the component's whole node and gives the same component of the copy.</summary>
    public static T Clone<T>(this T component, Node? parent = null) where T : Component =>
        (T)component.Node.Clone(parent).Components[component.Node.Components.IndexOf(component)];
}
