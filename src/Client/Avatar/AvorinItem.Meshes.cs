namespace Varnel.Ostrel.Avatar;

using static AvorinDef;
using static FacialAnimController;
using static FashionFlag;
using static FashionFlag.FlagType;

// Which of an item's pictures show: by facing, by posture, and by what other items hide or cover.
public partial class AvorinItem
{
    /// <summary>What the names of meshes contain that a flag hides. The further meshes of a part are named "m_FuHR-tail".</summary>
    static readonly (FlagType Flag, string[] Names)[] hideTargets =
    [
        (k_HIDE_HF, [MeshDownFHR, MeshUpBHR]),
        (k_HIDE_HB, [MeshDownFuHR + "@", MeshDownFuHR + "-", MeshDownFuHR2, MeshUpBuHR + "@", MeshUpBuHR + "-", MeshUpBuHR2]),
        (k_HIDE_H, [MeshDownCK, MeshUpFace]),
        (k_HIDE_NS, [MeshDownNS]),
    ];

    static readonly (FacialType Type, string Mesh, FlagType HiddenBy)[] faceParts =
    [
        (FacialAnimController.FacialType.k_Eye, MeshDownEYE_L, k_HIDE_EYE),
        (FacialAnimController.FacialType.k_Eyebrow, MeshDownEYB_L, k_HIDE_EYB),
        (FacialAnimController.FacialType.k_Mouth, MeshDownMT, k_HIDE_MT),
    ];

    readonly List<Part> parts = [];
    IReadOnlySet<FlagType> hideFlags = new HashSet<FlagType>();
    Node? meshRoot;
    bool seated;

    /// <summary>Set for eyes, eyebrows and mouths, whose pictures the face switches.</summary>
    public FacialType? FacialType { get; private set; }

    internal IReadOnlyList<BoneSprite> Meshes { get; private set; } = [];

    /// <summary>It has hair behind the head; as every hair item must, if only as an empty mesh.</summary>
    public bool IsHair { get; private set; }

    public bool HasFlag(FlagType flag) => FashionFlag?.flagList.Contains(flag) == true;

    /// <summary>Moves the nodes that have another place while the avatar faces right.</summary>
    public void SetRightDirectionParam(bool isRight)
    {
        foreach (var node in AttachList)
        {
            if (node.Get<RightDirectionParam>() is not { IsRightDirection: true } right) continue;

            node.Scale = node.Scale with { Y = isRight ? -1 : 1 };
            node.Angles = node.Angles with { Z = isRight ? right.RotationZ : 0 };
            node.Position = new(isRight ? new Vector2(right.PositionX, right.PositionY) : default, node.Position.Z);
        }
    }

    /// <summary>Most items have no pictures for facing right, and are mirrored with the avatar.</summary>
    internal void ShowVariant(bool isRight, bool isSeated)
    {
        var shown = isRight && meshRoot?.Find(RightDown) != null ? RightDown : LeftDown;
        foreach (var facing in meshRoot?.Children ?? [])
            if (GetDirectionFromString(facing.Name) != Direction.MAX) facing.Active = facing.Name == shown;

        seated = isSeated;
        ShowParts();
    }

    /// <summary>Hides what these flags name, and shows the rest.</summary>
    internal void HideParts(IReadOnlySet<FlagType> flags)
    {
        hideFlags = flags;
        ShowParts();
    }

    void ShowParts()
    {
        var underHat = hideFlags.Contains(k_HAT);
        foreach (var part in parts)
            part.Node.Active = !hideFlags.Contains(part.HiddenBy)
                && (part.Seated ?? seated) == seated && (part.UnderHat ?? underHat) == underHat;
    }

    void FindMeshes()
    {
        meshRoot = RootObject.Find(MeshRoot);
        if (meshRoot == null) return;

        Meshes = meshRoot.Below<BoneSprite>(sleeping: true);
        IsHair = Has(MeshDownFuHR) || Has(MeshUpBuHR);
        if (Array.FindIndex(faceParts, part => Has(part.Mesh)) is >= 0 and var index)
        {
            FacialType = faceParts[index].Type;
            parts.Add(new(meshRoot, faceParts[index].HiddenBy, Seated: null, UnderHat: null));
        }
        foreach (var facing in meshRoot.Children) NoteParts(facing);

        bool Has(string name) => meshRoot.Search(name, contains: true) != null;
    }

    void NoteParts(Node parent)
    {
        foreach (var node in parent.Children)
        {
            var part = new Part(node, HiddenBy(node.Name), Variant(MeshStand, MeshSit), Variant(MeshBare, MeshTucked));
            if (part.HiddenBy != k_MAX || part.Seated != null || part.UnderHat != null) parts.Add(part);
            NoteParts(node);

            bool? Variant(string no, string yes) => node.Name.Contains(no) ? false : node.Name.Contains(yes) ? true : null;
        }
    }

    FlagType HiddenBy(string mesh)
    {
        foreach (var (flag, names) in hideTargets)
            if (names.Any(mesh.Contains)) return flag;

        // On the head's own mesh only hair counts as hair, and make-up is no face.
        if (mesh.Contains(ItemType == AvorinItemType.BACK_HAIR ? MeshUpBHR2 : MeshDownFHR2) && IsHairKind) return k_HIDE_HF;
        if ((mesh == MeshDownFace || mesh.Contains(MeshDownFace + "@")) && ItemType != AvorinItemType.ACCESSORY) return k_HIDE_H;
        return k_MAX;
    }

    bool IsHairKind => ItemType is AvorinItemType.FRONT_HAIR or AvorinItemType.BACK_HAIR;

    /// <summary>
    /// A node that is switched: off by a flag (none: <see cref="k_MAX"/>), on only in one posture (both: null),
    /// and on only with or only without a hat (both: null).
    /// </summary>
    readonly record struct Part(Node Node, FlagType HiddenBy, bool? Seated, bool? UnderHat);
}
