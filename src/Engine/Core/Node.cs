namespace Engine;

/// <summary>A node of the scene graph: a name, a transform and children. Its components do everything else.</summary>
public partial class Node : Thing
{
    static int lastId;

    readonly List<Node> children = [];
    readonly List<Component> components = [];
    Node[]? snapshot;
    Component[]? present;
    bool active = true;

    public Node(string name, Node? parent = null) : this(name, outside: false)
    {
        if (parent != null) SetParent(parent);
        else
        {
            Scenes.Enter(this);
            Settle();
        }
    }

    /// <summary>A node outside the scene stays inactive, as do its descendants. Templates are made of such nodes.</summary>
    internal Node(string name, bool outside)
    {
        Name = name;
        Outside = outside;
        Id = ++lastId;
    }

    public int Id { get; }
    public Node? Parent { get; private set; }

    /// <summary>A snapshot of the children, so loops over them may add and destroy.</summary>
    public IReadOnlyList<Node> Children => Snapshot;

    [FromTemplate] public string Layer { get; set; } = "";

    /// <summary>True while it and all above it are active.</summary>
    public bool Running { get; private set; }

    /// <summary>Counts every node and component attached anywhere, so that a failed lookup knows when to try again.</summary>
    internal static int Arrivals { get; private set; }

    Node[] Snapshot => snapshot ??= [.. children];
    List<Node> Siblings => Parent?.children ?? Scenes.All;

    internal bool Outside { get; set; }
    internal List<Node> OwnChildren => children;
    internal List<Component> Components => components;

    /// <summary>A snapshot of the components, so loops over them may add and destroy.</summary>
    internal Component[] Present => present ??= [.. components];

    [FromTemplate]
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || Destroyed) return;

            active = value;
            Settle();
            Parent?.Rearranged();
        }
    }

    public int Index
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            if (!siblings.Remove(this)) return;

            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.ChildrenChanged();
        }
    }

    public void SetParent(Node? parent, bool keepWorld = false)
    {
        if (Destroyed || parent == Parent && (parent != null || !Outside)) return;
        for (var above = parent; above != null; above = above.Parent)
            if (above == this) throw new ArgumentException($"{Path} can't move below itself");

        var (at, turn, scale) = keepWorld ? (WorldPosition, WorldRotation, WorldScale) : default;
        if (Parent is { } old)
        {
            old.children.Remove(this);
            old.ChildrenChanged();
        }
        else if (!Outside) Scenes.Leave(this);

        Parent = parent;
        Outside = false;
        if (parent != null)
        {
            parent.children.Add(this);
            parent.ChildrenChanged();
            Arrivals++;
        }
        else Scenes.Enter(this);

        Moved();
        if (keepWorld)
        {
            WorldRotation = turn;
            WorldScale = scale;
            WorldPosition = at;
        }
        if (parent is { Destroyed: true }) Destroy();
        else Settle();
    }

    public T Add<T>() where T : Component, new()
    {
        var component = new T();
        Attach(component);
        if (Destroyed) component.Destroy();
        else if (Running) component.Wake();
        return component;
    }

    internal void Attach(Component component)
    {
        component.Node = this;
        components.Add(component);
        present = null;
        Arrivals++;
    }

    internal void Detach(Component component)
    {
        components.Remove(component);
        present = null;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>The first component of this type on the node or its ancestors.</summary>
    public T? Above<T>() where T : class
    {
        for (var node = this; node != null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>All components of a type on the node and its descendants. Inactive descendants are skipped unless asked for.</summary>
    public IReadOnlyList<T> Below<T>(bool sleeping = false) where T : class
    {
        var found = new List<T>();
        Collect(found, sleeping);
        return found;
    }

    void Collect<T>(List<T> found, bool sleeping) where T : class
    {
        foreach (var component in components)
            if (component is T wanted) found.Add(wanted);
        foreach (var child in children)
            if (sleeping || child.active) child.Collect(found, sleeping);
    }

    /// <summary>The node at a path such as "panel/title", inactive ones too.</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            node = node.Child(path.AsSpan(part));
            if (node == null) return null;
        }
        return node;
    }

    Node? Child(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
            if (name.SequenceEqual(child.Name)) return child;
        return null;
    }

    /// <summary>The first node below with this name, each node before its children.</summary>
    public Node? Search(string name, bool contains = false)
    {
        foreach (var child in children)
        {
            if (contains ? child.Name.Contains(name, StringComparison.Ordinal) : child.Name == name) return child;
            if (child.Search(name, contains) is { } found) return found;
        }
        return null;
    }

    internal string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";

    void ChildrenChanged()
    {
        snapshot = null;
        Rearranged();
    }

    /// <summary>A child was added, removed, reordered, activated or deactivated.</summary>
    private protected virtual void Rearranged() { }
}
