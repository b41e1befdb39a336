/*
 * Turns named clip events into objects, sounds, turns and spring changes on one avatar. Action
 * sorts them by name, and object events end in Fetch, which files a load under the object's index
 * before its result arrives. A template that comes with the event goes first, then the
 * repository's, then loadObject. Removal runs through RemoveAt, which ends the load together with
 * the object, so nothing arrives late for an index that was cleared.
 */
namespace Varnel.Ostrel.Avatar;

/// <summary>Carries out the events of one avatar's clips, and keeps the objects that they put on its bones, each under an index.</summary>
public sealed class AvorinActionEventCore(Avorin avorin, Func<string, Observable<Node?>> loadObject, ISoundPlayer? sound)
{
    /// <summary>Objects from this index up stay when the clip changes.</summary>
    public const int ResidentThreshold = 100;

    /// <summary>For <see cref="DelObject"/>: all objects that aren't resident.</summary>
    public const int AllPassing = 0;

    const float FreezeStep = 0.016f;

    /// <summary>
    /// A slot exists from the start of its load, so its object may still be null, or may have been
    /// destroyed from outside; readers go through Live().
    /// </summary>
    readonly OrderedDictionary<int, Slot> slots = [];
    IObjectRepository? repository;

    /// <summary>Reports the bone's name and the new object.</summary>
    public event Action<string, Node>? OnActionObjectLoaded;

    /// <summary>Reports an object just before it is destroyed.</summary>
    public event Action<Node>? OnActionObjectRemoved;

    IEnumerable<Node> Objects => slots.Values.Select(slot => slot.Object.Live()).OfType<Node>();

    /// <summary>
    /// Counts for later fetches and sounds only; objects already placed stay.
    /// </summary>
    public void SetObjectRepository(IObjectRepository? objects) => repository = objects;

    /// <summary>For a still pose (<paramref name="pause"/>) sounds are left out. Unknown events do nothing.</summary>
    public void Action(ClipEvent what, bool pause)
    {
        switch (what.Name)
        {
            // An attached object that isn't a Node counts as no template, and the text's path
            // decides.
            case "AddObject": AddObject(what.Text, what.Object as Node); break;
            case "DelObject": DelObject(what.Number); break;
            case "DelObjectAll": DelObjectAll(); break;
            case "PlaySE" when !pause: PlaySe(SoundGroup.CharacterSe, what.Text, loop: false); break;
            case "PlaySystemSE" when !pause: PlaySe(SoundGroup.SystemSe, what.Text, loop: false); break;
            case "PlayVoice" when !pause: PlaySe(SoundGroup.Voice, what.Text, loop: false); break;
            case "StandUp": avorin.updateSittedFlag(false); break;
            case "SitDown": avorin.updateSittedFlag(true); break;
            case "Direction": Face(AvorinDef.GetDirectionFromString(what.Text)); break;
            case "FlipDirectionLR": Face(Flipped(avorin.GetDirection())); break;
            case "PauseSpring": avorin.PauseSpringBones(); break;
            case "ResumeSpring": avorin.ResumeSpringBones(); break;
            case "ForceOrder": avorin.Render.UpdateObjectOrder(what.Number); break;
        }
    }

    /// <summary>A given template takes the place of the text's path.</summary>
    public void AddObject(string text, Node? template = null)
    {
        if (ActionObjectParam.TryParse(text, out var param)) AddObject(param with { Path = template?.Name ?? param.Path }, template);
    }

    public void AddObject(ActionObjectParam param, Node? template = null)
    {
        // An index that already holds a live object of this name is left alone, so a repeated
        // event doesn't restart it. The comparison works because Place names each object by its
        // key.
        var isThere = slots.GetValueOrDefault(param.Index)?.Object.Live() is { } held && param.Key.SequenceEqual(held.Name);
        if (avorin.SafeActiveSelf && !isThere && avorin.Node.Search(param.Bone) is { } bone) Fetch(param, template, bone);
    }

    /// <summary>An object that is still being loaded for the index never arrives.</summary>
    public void DelObject(int index)
    {
        // Goes backwards because a removal shifts the later places down. With 0, keys 5 and 99 go
        // and 100 stays; with 100, only key 100 goes.
        for (var i = slots.Count - 1; i >= 0; i--)
            if (slots.GetAt(i).Key is var key && (key == index || index == AllPassing && key < ResidentThreshold)) RemoveAt(i);
    }

    /// <summary>
    /// Takes resident objects too.
    /// </summary>
    public void DelObjectAll()
    {
        while (slots.Count > 0) RemoveAt(0);
    }

    public Node? FindObject(string key) => Objects.FirstOrDefault(held => held.Name.EndsWith(key, StringComparison.Ordinal));

    /// <summary>Plays the objects' own animations up to a share of their length, and freezes them there.</summary>
    public void SetObjectNormalizeTime(float time)
    {
        foreach (var held in Objects.ToArray())
        {
            if (held.Get<Animator>() is not { Controller.Clips.Count: > 0 } animator) continue;

            // Starting at -1 lets a progress of 0 take its first step. The loop also ends when a
            // step brings no progress, which would otherwise hang it. It only goes forward: an
            // object already past the time freezes where it is.
            for (var before = -1.0; animator.Now().Progress is var progress && progress < time && progress > before; before = progress)
                animator.Step(FreezeStep);
            animator.Speed = 0;
        }
    }

    /// <summary>A hidden avatar is silent.</summary>
    public void PlaySe(SoundGroup group, string name, bool loop)
    {
        if (!avorin.SafeActiveSelf || name == "") return;

        // A clip missing from the repository falls back to the player's own sound of that name.
        if (repository?.Find<AudioClip>(name) is { } clip) sound?.PlayForClip(group, clip, loop);
        else sound?.Play(group, name, loop);
    }

    /// <summary>
    /// Works for a hidden avatar too, so a loop begun while it was visible can still be ended.
    /// </summary>
    public void StopSe(SoundGroup group, string name) => sound?.Stop(group, name);

    static AvorinDef.Direction Flipped(AvorinDef.Direction direction) => direction switch
    {
        AvorinDef.Direction.LEFT_DOWN => AvorinDef.Direction.RIGHT_DOWN,
        AvorinDef.Direction.LEFT_UP => AvorinDef.Direction.RIGHT_UP,
        AvorinDef.Direction.RIGHT_UP => AvorinDef.Direction.LEFT_UP,
        _ => AvorinDef.Direction.LEFT_DOWN,
    };

    static Node Place(Node template, Node bone, string name)
    {
        var held = template.Clone(bone);
        held.Name = name;
        held.Position = default;
        held.Angles = default;
        held.Scale = Vector3.One;
        return held;
    }

    void Fetch(ActionObjectParam param, Node? template, Node bone)
    {
        var key = param.Key.ToString();
        template ??= repository?.Find<Node>(key);
        // Leaves before the slot is touched, so the index keeps its present object and load.
        if (template == null && param.Path == "") return;

        if (!slots.TryGetValue(param.Index, out var slot)) slots.Add(param.Index, slot = new());
        // Without this, a slower earlier load could arrive last and replace the newer object.
        slot.Loading?.Dispose();
        slot.Loading = (template != null ? Observable.Return<Node?>(template) : loadObject(param.Path)).Subscribe(loaded =>
        {
            if (loaded == null || bone.Live() == null) return;

            // The old object goes only now, so it stays visible during the load, and for good if
            // nothing was found.
            Discard(slot.Object);
            slot.Object = Place(loaded, bone, key);
            OnActionObjectLoaded?.Invoke(param.Bone, slot.Object);
        });
    }

    void Face(AvorinDef.Direction direction)
    {
        if (direction != AvorinDef.Direction.MAX) avorin.SetDirection(direction);
    }

    void RemoveAt(int place)
    {
        var slot = slots.GetAt(place).Value;
        // The slot leaves the table before the removal is reported, so handlers no longer find the
        // object there.
        slots.RemoveAt(place);
        slot.Loading?.Dispose();
        Discard(slot.Object);
    }

    void Discard(Node? held)
    {
        if (held == null) return;

        OnActionObjectRemoved?.Invoke(held);
        held.Destroy();
    }

    sealed class Slot
    {
        public Node? Object;
        public IDisposable? Loading;
    }
}
