/*
 * Resolves the names in clip curves to fields of live nodes and components, and carries values to
 * them. Sample binds a clip and fills a borrowed buffer, Mix combines two buffers, and Write sets
 * the fields. A slot's index in the list is its index in the buffers, the bindings and the name
 * table, so slots are only appended until Forget replaces the list and both tables together.
 * Remember has to note the nodes again when the hierarchy is to be taken afresh.
 */
namespace Engine;

/// <summary>An animator's bindings: the nodes that it has recorded, and the fields on them that clips write.</summary>
sealed class Puppet(Node root)
{
    const int MostClips = 50;

    /// <summary>
    /// Buffers for reuse. Mixing holds several at once, so one wouldn't do.
    /// </summary>
    readonly Stack<PoseValues> free = new();
    List<Remembered> nodes = [];
    List<Slot> slots = [];
    /// <summary>
    /// Curves of different clips with the same name share a slot, which is what lets Mix blend them
    /// by index.
    /// </summary>
    Dictionary<string, int> byName = [];
    Dictionary<Clip, Binding> bindings = [];

    /// <summary>
    /// Notes all nodes below by their paths. Those that were noted before and have moved away since are kept, so a worn item's parts still
    /// follow its clips when the avatar is hidden and shown.
    /// </summary>
    public void Remember()
    {
        var before = nodes;
        nodes = [];
        foreach (var child in root.OwnChildren) Note(child, null);
        // Added after the present nodes, so Find prefers a node that is below now to one that
        // moved away under the same name.
        foreach (var old in before)
            if (!old.Node.Destroyed && !IsBelow(old.Node)) nodes.Add(old);
        // A name may now lead to another node, so the resolved slots can't stay.
        Forget();
    }

    public void Show(Pose pose)
    {
        var values = Borrow();
        pose.Sample(this, values);
        Write(values);
        free.Push(values);
    }

    public void Show(Clip clip, double time)
    {
        var values = Borrow();
        Sample(clip, time, values);
        Write(values);
        free.Push(values);
    }

    public void Sample(Clip clip, double time, PoseValues into)
    {
        var curves = clip.Curves;
        var found = Bind(clip, curves);
        // Bind may have added slots, so the buffer is fitted only afterwards.
        into.Fit(slots.Count);
        for (var i = 0; i < curves.Length; i++)
        {
            var at = found[i];
            // The curve's node or field hasn't been found; the others still play.
            if (at < 0) continue;

            into.Written[at] = true;
            switch (slots[at].Field.Kind)
            {
                case AnimatedKind.Asset: into.Things[at] = curves[i].AssetAt(time); break;
                case AnimatedKind.Jump: into.Numbers[at] = curves[i].JumpAt(time); break;
                default: into.Numbers[at] = curves[i].At(time); break;
            }
        }
    }

    /// <summary>
    /// Lays one pose over another by its share. A field that only one of them writes is mixed with its present value. What can't be mixed
    /// comes from the upper pose if that is the <paramref name="heavier"/> one.
    /// </summary>
    public void Mix(PoseValues lower, PoseValues upper, double share, bool heavier, bool onlyWritten)
    {
        // Either buffer may have been filled before the other pose added its slots.
        lower.Fit(slots.Count);
        upper.Fit(slots.Count);
        for (var i = 0; i < slots.Count; i++)
        {
            // With onlyWritten, fields that the upper pose leaves out keep the lower value.
            // Otherwise the present value stands in for the missing side: if only the upper pose
            // writes 20 and the field is at 10, a share of 0.25 gives 12.5.
            if (!upper.Written[i] && (onlyWritten || !lower.Written[i])) continue;

            var slot = slots[i];
            if (!lower.Written[i]) slot.Read(lower, i);
            if (!upper.Written[i]) slot.Read(upper, i);
            // The lower buffer is also the result, so the field counts as written from here on.
            lower.Written[i] = true;
            switch (slot.Field.Kind)
            {
                case AnimatedKind.Smooth: lower.Numbers[i] = Mixing.Number(lower.Numbers[i], upper.Numbers[i], share); break;
                case AnimatedKind.Angle: lower.Numbers[i] = Mixing.Angle(lower.Numbers[i], upper.Numbers[i], share); break;
                default:
                    if (heavier)
                    {
                        lower.Numbers[i] = upper.Numbers[i];
                        lower.Things[i] = upper.Things[i];
                    }
                    break;
            }
        }
    }

    public PoseValues Borrow()
    {
        var values = free.Count > 0 ? free.Pop() : new();
        // Clears only the Written marks. Old numbers and assets remain, so an entry means
        // something only where its mark is set.
        values.Clear();
        return values;
    }

    public void Return(PoseValues values) => free.Push(values);

    public void Write(PoseValues values)
    {
        // Writing can run hooks, and those can reset the bindings.
        var all = slots;
        var lost = false;
        // The two lengths differ: buffers grow in larger steps than the slots, and a setter that
        // samples another clip can add slots during the loop.
        for (var i = 0; i < all.Count && i < values.Written.Length; i++)
        {
            if (!values.Written[i]) continue;

            var slot = all[i];
            if (slot.Target.Destroyed) lost = true;
            else if (slot.Field.Kind == AnimatedKind.Asset) slot.Field.SetThing(slot.Target, values.Things[i]);
            else slot.Field.Set(slot.Target, values.Numbers[i]);
        }
        // Dropping the bindings makes the next sampling resolve the names again, which can find a
        // replacement for the destroyed target.
        if (lost) Forget();
    }

    void Forget()
    {
        // A new list instead of a cleared one, because a Write further up the call stack may still
        // be walking the old one.
        slots = [];
        byName = [];
        bindings = [];
    }

    /// <summary>
    /// Returns one slot index for each curve, or -1 where nothing was found. An incomplete binding
    /// is tried again only once Node.Arrivals has changed, so missing nodes aren't searched for in
    /// every frame.
    /// </summary>
    int[] Bind(Clip clip, ClipCurve[] curves)
    {
        if (!bindings.TryGetValue(clip, out var binding))
        {
            // An avatar plays hundreds of clips in its life.
            if (bindings.Count == MostClips) bindings.Clear();
            binding = new(new int[curves.Length]);
            // 0 is a valid slot, so unresolved curves need a mark of their own.
            Array.Fill(binding.Slots, -1);
            bindings.Add(clip, binding);
        }
        else if (!binding.Incomplete || binding.Arrivals == Node.Arrivals) return binding.Slots;

        binding.Incomplete = false;
        binding.Arrivals = Node.Arrivals;
        // Slots found earlier stay; only the missing ones are looked up.
        for (var i = 0; i < curves.Length; i++)
            if (binding.Slots[i] < 0 && (binding.Slots[i] = SlotOf(curves[i].Of)) < 0) binding.Incomplete = true;
        return binding.Slots;
    }

    int SlotOf(string name)
    {
        if (byName.TryGetValue(name, out var known)) return known;

        // The node's name ends at the first dot after the last slash, so
        // "left_down/b_Frame.active" gives the field "active", and ".position.x" an empty name,
        // which is the root. A failure isn't stored, so the name can still resolve later.
        var dot = name.IndexOf('.', name.LastIndexOf('/') + 1);
        if (dot < 0 || Find(name[..dot]) is not { } node || FieldOn(node, name[(dot + 1)..]) is not { } slot) return -1;

        slots.Add(slot);
        byName.Add(name, slots.Count - 1);
        return slots.Count - 1;
    }

    /// <summary>
    /// The node's own fields win over those of its components, which are tried in order. With a
    /// component type Lamp, both "glow" and "Lamp.glow" reach its field glow.
    /// </summary>
    static Slot? FieldOn(Node node, string path)
    {
        if (AnimatedField.Of(node.GetType(), path) is { } own) return new(node, own);

        foreach (var component in node.Components)
        {
            var type = component.GetType();
            var field = AnimatedField.Of(type, path)
                ?? (path.StartsWith(type.Name + ".", StringComparison.OrdinalIgnoreCase)
                    ? AnimatedField.Of(type, path[(type.Name.Length + 1)..])
                    : null);
            if (field != null) return new(component, field);
        }
        return null;
    }

    Node? Find(string path)
    {
        if (path == "") return root;

        // The noted nodes come first, as they include those that have moved away. The search from
        // the root then covers nodes that arrived after Remember.
        foreach (var node in nodes)
            if (!node.Node.Destroyed && node.Is(path)) return node.Node;
        return path.Contains('/') ? root.Find(path) : root.Search(path);
    }

    /// <summary>
    /// Direct children of the root have no Above, which is how Is recognises the top of a path.
    /// </summary>
    void Note(Node node, Remembered? above)
    {
        var noted = new Remembered(node, node.Name, above);
        nodes.Add(noted);
        foreach (var child in node.OwnChildren) Note(child, noted);
    }

    bool IsBelow(Node node)
    {
        for (var above = node.Parent; above != null; above = above.Parent)
            if (above == root) return true;
        return false;
    }

    /// <summary>
    /// Name and Above are as they were when noted, so moving or renaming the node later doesn't
    /// change which paths fit.
    /// </summary>
    sealed record Remembered(Node Node, string Name, Remembered? Above)
    {
        /// <summary>A bare name fits anywhere, a path leads from the animator.</summary>
        public bool Is(ReadOnlySpan<char> path)
        {
            var slash = path.LastIndexOf('/');
            if (slash < 0) return path.SequenceEqual(Name);
            if (!path[(slash + 1)..].SequenceEqual(Name)) return false;

            path = path[..slash];
            var above = Above;
            for (; above != null && path.LastIndexOf('/') is >= 0 and var next; above = above.Above)
            {
                if (!path[(next + 1)..].SequenceEqual(above.Name)) return false;
                path = path[..next];
            }
            // What is left must be a direct child of the animator. For "a/b/c" the steps check c,
            // then b, and here a, so the same node under x/a/b doesn't fit.
            return above is { Above: null } && path.SequenceEqual(above.Name);
        }
    }

    /// <summary>
    /// The slot at an index belongs to the clip's curve at that index. Arrivals is the count at the
    /// last attempt to resolve them.
    /// </summary>
    sealed class Binding(int[] slots)
    {
        public readonly int[] Slots = slots;
        public bool Incomplete;
        public int Arrivals;
    }

    sealed class Slot(Thing target, AnimatedField field)
    {
        public readonly Thing Target = target;
        public readonly AnimatedField Field = field;

        /// <summary>The present value.</summary>
        public void Read(PoseValues into, int at)
        {
            if (Field.Kind == AnimatedKind.Asset) into.Things[at] = Field.GetThing(Target);
            else into.Numbers[at] = Field.Get(Target);
        }
    }
}
