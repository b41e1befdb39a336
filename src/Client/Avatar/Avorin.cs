namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;
using static AvorinDef;

/// <summary>An avatar: a skeleton of named bones, the body's meshes and the worn items. <see cref="AvorinCreator"/> builds them.</summary>
public sealed partial class Avorin : Component
{
    /// <summary>Bones whose depth no clip may change.</summary>
    static readonly (string Name, float Z)[] fixedBoneDepths =
    [
        (BoneDownHead, BoneZ_H), (BoneDownBody, BoneZ_B), (BoneDownLR, BoneZ_LR),
        (BoneDownART, BoneZ_ART), (BoneDownARB, BoneZ_ARB - BoneZ_ART), (BoneDownALT, BoneZ_ALT), (BoneDownALB, BoneZ_ALB - BoneZ_ALT),
    ];

    static readonly string[] cheekOutlineBones = [BoneDownF4, BoneDownF5, BoneDownF6];

    static readonly HashSet<AnimationType> sitAnimations =
    [
        AnimationType.SitDown, AnimationType.Sitting, AnimationType.StandUp,
        AnimationType.BedIdle2Start, AnimationType.BedIdle2Loop, AnimationType.BedIdle2End,
    ];

    readonly AvorinEmmiter emmiter = new();

    /// <summary>The body's own nodes by name, without whatever is attached later.</summary>
    readonly Dictionary<string, Node> body = [];

    (Node Bone, float Z)[] fixedBones = [];
    (Node Bone, Vector3 Position, Quaternion Rotation)[] cheekOutline = [];
    Node? boneRoot, meshRoot, nearLeg, nearLegFromBehind;
    FacialAnimController? facialAnimController;
    Vector3 offsetPosition;
    bool facialResetScheduled;

    public AvorinAnimation Animation { get; private set; } = null!;
    public AvorinRenderSetting Render { get; private set; } = null!;
    public PersonalityConfig? Personality => Animation.Personality.CurrentValue;
    public Node RootObject => Node;

    /// <summary>Holds the root of each worn item.</summary>
    public Node? ItemsRoot { get; private set; }

    /// <summary>Takes stock of a fresh body and gives it its drawing order and its animation player.</summary>
    public void Init(
        PersonalityConfig? personality, Func<string, Observable<Node?>> loadObject, Func<string, Observable<Clip?>> loadClip,
        ISoundPlayer? sound)
    {
        FindNodes();
        Render = new(Node);

        var events = new AvorinActionEventCore(this, loadObject, sound);
        events.OnActionObjectLoaded += AddActionObject;
        events.OnActionObjectRemoved += RemoveActionObject;

        Animation = new AvorinAnimation(boneRoot ?? Node, events, loadClip).AddTo(this);
        Animation.UpdatePersonality(personality);
        Animation.ClearObjectObservable.Subscribe(ClearClipObjects).AddTo(this);
        Animation.ClearAllObjectObservable.Subscribe(_ => ClearClipObjects(AnimationType.None)).AddTo(this);
        Animation.ResetFacialObservable.Subscribe(_ => ResetFacialAnimation()).AddTo(this);
        Animation.Personality.Subscribe(_ => UpdateForcePush()).AddTo(this);
        direction.Subscribe(UpdateDirection).AddTo(this);
    }

    /// <summary>Lets objects light up for a moment, such as an item that was just put on.</summary>
    public void Emmit(IReadOnlyList<Node> targets)
    {
        // A vector item's picture has left its root with the joint.
        var joints = itemList.Where(item => targets.Contains(item.RootObject)).SelectMany(item => item.AttachList);
        emmiter.Emmit([.. targets, .. joints]);
    }

    public void SetOffsetPosition(float x, float y, float z)
    {
        offsetPosition = new(x, y, z);
        boneRoot?.Position = offsetPosition;
    }

    public Vector3 GetOffsetPosition() => offsetPosition;

    /// <summary>The picture of the first node with this name, on the body or on what it wears.</summary>
    public BoneSprite? GetSpriteMesh(string meshName, bool contain) => Node.Search(meshName, contain)?.Get<BoneSprite>();

    /// <summary>Undoes the posture that earlier clips have left, before one of this type begins.</summary>
    public void ClearClipObjects(AnimationType animation)
    {
        if (!sitAnimations.Contains(animation)) resetSittedFlag();
        ResetCheekOutline();
    }

    public void ResetCheekOutline()
    {
        foreach (var (bone, position, rotation) in cheekOutline)
        {
            bone.Position = position;
            bone.Rotation = rotation;
        }
    }

    public void ResetFacialAnimation() => facialAnimController?.ResetAnimation();

    /// <summary>Resets the face at the end of this frame, after the clip has written it.</summary>
    public void ResetFacialAnimationImmediate() => facialResetScheduled = true;

    protected override void OnUpdate() => Animation?.UpdateFrame();

    protected override void OnLate()
    {
        boneRoot?.Position = offsetPosition;
        foreach (var (bone, z) in fixedBones) Flatten(bone, z);

        var legZ = wearsSkirt ? BoneZ_LLsk : BoneZ_LL;
        if (nearLeg != null) Flatten(nearLeg, legZ);
        if (nearLegFromBehind != null) Flatten(nearLegFromBehind, legZ);

        if (facialResetScheduled) ResetFacialAnimation();
        facialResetScheduled = false;
    }

    static void Flatten(Node bone, float z)
    {
        bone.Angles = new(0, 0, bone.Angles.Z);
        bone.Position = bone.Position with { Z = z };
    }

    void FindNodes()
    {
        Note(Node);
        boneRoot = Find(BoneRoot);
        meshRoot = Find(MeshRoot);
        ItemsRoot = Find(Storage);
        nearLeg = Find(BoneDownLL);
        nearLegFromBehind = Find(BoneUpLL);
        facialAnimController = Find(BoneDownHead)?.Get<FacialAnimController>();
        fixedBones = [.. fixedBoneDepths.Where(bone => body.ContainsKey(bone.Name)).Select(bone => (body[bone.Name], bone.Z))];
        cheekOutline = [.. cheekOutlineBones.Select(Find).OfType<Node>().Select(bone => (bone, bone.Position, bone.Rotation))];
        bodyMeshes = meshRoot?.Below<BoneSprite>(sleeping: true) ?? [];
        customParts = [.. customPartBones.Select(part => Find(part.Bone) is { } bone ? new CustomPart(bone, part.Pivot) : null)];

        void Note(Node parent)
        {
            foreach (var child in parent.Children)
            {
                body.TryAdd(child.Name, child);
                Note(child);
            }
        }
    }

    Node? Find(string name) => body.GetValueOrDefault(name);

    /// <summary>What a clip puts into the avatar's hands lies like an accessory that was put on last.</summary>
    void AddActionObject(string bone, Node obj)
    {
        Render.AddObject(obj, direction.Value);
        ItemDepth.Place(obj, bone, AvorinItemType.ACCESSORY, ItemPriority.PRI_ACCESSORY, itemList.Count);
        if (bone is not (BoneDownARB or BoneDownALB)) return;

        heldObjects.Add((obj, bone));
        UpdateHands();
    }

    void RemoveActionObject(Node obj)
    {
        Render.RemoveObject(obj);
        if (heldObjects.RemoveAll(held => held.Object == obj) > 0) UpdateHands();
    }
}
