namespace Engine;

public partial class Node
{
    /// <summary>Brings <see cref="Running"/> and the hooks in line with what is active.</summary>
    void Settle()
    {
        var run = active && !Destroyed && (Parent?.Running ?? !Outside);
        if (run == Running) return;

        if (run)
        {
            Foretell();
            Wake();
        }
        else Sleep();
    }

    /// <summary>Tells components that must be ready before any hook of this tree runs.</summary>
    void Foretell()
    {
        foreach (var component in components) component.BeforeWaking();
        foreach (var child in children)
            if (child.active) child.Foretell();
    }

    /// <summary>From the top down, so that a parent can still put children to sleep.</summary>
    void Wake()
    {
        Running = true;
        for (var i = 0; Running && i < components.Count; i++) components[i].Create();
        for (var i = 0; Running && i < components.Count; i++) components[i].Settle();
        for (var i = 0; Running && i < children.Count; i++)
            if (children[i] is { active: true, Running: false } child) child.Wake();
    }

    void Sleep()
    {
        Running = false;
        for (var i = 0; !Running && i < components.Count; i++) components[i].Settle();
        for (var i = 0; !Running && i < children.Count; i++)
            if (children[i].Running) children[i].Sleep();
    }

    private protected override void Release()
    {
        if (Running) Sleep();
        foreach (var component in components.ToArray()) component.Destroy();

        var below = children.ToArray();
        children.Clear();
        foreach (var child in below) child.Destroy();

        if (Parent is { } parent)
        {
            if (parent.children.Remove(this)) parent.ChildrenChanged();
            Parent = null;
        }
        else if (!Outside) Scenes.Leave(this);
    }
}
