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

    /// <summary>Notifies the components that must be ready before any hook of this tree runs.</summary>
    void Foretell()
    {
        foreach (var component in components) component.BeforeWaking();
        foreach (var child in children)
            if (child.active) child.Foretell();
    }

    /// <summary>
    /// From the top down, so that a parent can still deactivate its children.
    /// Nodes that hooks add activate themselves, and those that hooks remove are skipped.
    /// </summary>
    void Wake()
    {
        Running = true;
        var own = Present;
        foreach (var component in own)
            if (Running) component.Create();
        foreach (var component in own)
            if (Running) component.Settle();
        foreach (var child in Snapshot)
            if (Running && child is { active: true, Running: false } && child.Parent == this) child.Wake();
    }

    void Sleep()
    {
        Running = false;
        foreach (var component in Present)
            if (!Running) component.Settle();
        foreach (var child in Snapshot)
            if (!Running && child.Running && child.Parent == this) child.Sleep();
    }

    private protected override void Release()
    {
        if (Running) Sleep();
        foreach (var component in Present) component.Destroy();

        var below = Snapshot;
        children.Clear();
        snapshot = null;
        foreach (var child in below) child.Destroy();

        if (Parent is { } parent)
        {
            if (parent.children.Remove(this)) parent.ChildrenChanged();
            Parent = null;
        }
        else if (!Outside) Scenes.Leave(this);
    }
}
