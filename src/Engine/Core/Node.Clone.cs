namespace Engine;

public partial class Node
{
    /// <summary>
    /// Copies the tree with the current values of its template fields and activates it at once.
    /// References into the tree point into the copy, others stay.
    /// </summary>
    public Node Clone(Node? parent = null) => Place(CloneOutside(), parent);

    internal Node Place(Node copy, Node? parent)
    {
        copy.Name = Name + "(Clone)";

        if (Destroyed || parent is { Destroyed: true })
        {
            copy.Destroy();
            return copy;
        }

        copy.SetParent(parent);
        return copy;
    }

    /// <summary>An inactive copy outside the scene, as a part of another template.</summary>
    internal Node CloneOutside()
    {
        var copy = Twinned();
        FillTwins();
        ForgetTwins();
        return copy;
    }

    Node Twinned()
    {
        Node copy = this is Box box ? new Box(Name, outside: true)
        {
            AnchorMin = box.AnchorMin,
            AnchorMax = box.AnchorMax,
            Pivot = box.Pivot,
            Shift = box.Shift,
            Grow = box.Grow,
        } : new Node(Name, outside: true);
        copy.active = active;
        copy.Layer = Layer;
        copy.x = x;
        copy.y = y;
        copy.z = z;
        copy.scale = scale;
        copy.angles = angles;
        copy.turn = turn;
        Twin = copy;

        foreach (var component in components)
        {
            var twin = (Component)Fields.Of(component.GetType()).New();
            copy.Attach(twin);
            component.Twin = twin;
        }
        foreach (var child in children)
        {
            var twin = child.Twinned();
            twin.Parent = copy;
            copy.children.Add(twin);
        }
        return copy;
    }

    void FillTwins()
    {
        foreach (var component in components) Fields.Of(component.GetType()).Copy(component, component.Twin!);
        foreach (var child in children) child.FillTwins();
    }

    void ForgetTwins()
    {
        Twin = null;
        foreach (var component in components) component.Twin = null;
        foreach (var child in children) child.ForgetTwins();
    }
}
