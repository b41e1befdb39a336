namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Avatar.Zqf;
using static AvorinDef;

/// <summary>
/// Lies on the root of a worn item that is a vector animation, and plays it below the item's joint: a node that is named after a bone like
/// any other, and marked "ZQF_Vector". An item whose data are damaged destroys itself.
/// </summary>
public sealed class H6FashionObject : Component
{
    public const string ZQF_JOINT_BONE = "ZQF_Vector";

    /// <summary>Keeps all layers of the animation between two worn items' depths.</summary>
    const float ZQF_FV_Z_SCALE = 0.008f;

    /// <summary>The data are drawn for bones whose x leads up.</summary>
    const float BaseAngle = -90;

    [FromTemplate] DataAsset? zqfBytes = null;

    ZqfObjMovieClip? clip;

    // They count when the item is created.
    [FromTemplate] public Vector3 AdjustPosition { get; set; }
    [FromTemplate] public Vector3 AdjustScale { get; set; } = Vector3.One;
    [FromTemplate] public float AdjustRotate { get; set; }

    /// <summary>Gives a bare root the nodes of a vector item that hangs behind the avatar.</summary>
    public static void CreateQ7Construction(Node root)
    {
        root.Add<FashionFlag>();
        AddFacings(new Node(MeshRoot, root));
        var front = AddFacings(new Node(BoneRoot, root));
        _ = new Node($"{BoneDownFrame}@{BoneDownEXT_uBF}@{root.Name}@{ZQF_JOINT_BONE}", front);

        static Node AddFacings(Node parent)
        {
            var front = new Node(LeftDown, parent);
            _ = new Node(LeftUp, parent);
            return front;
        }
    }

    /// <summary>Jumps ahead in the animation.</summary>
    public void UpdateClip(float seconds) => clip.Live()?.UpdateClip(seconds);

    protected override void OnCreate()
    {
        if (zqfBytes == null) return;

        Name = $"Fashion-Obj [{zqfBytes.Name}]";
        if (!ZqfObjectReader.TryOpen(zqfBytes.Name, zqfBytes.Bytes, out var reader)) Node.Destroy();
        else if (Node.Search(ZQF_JOINT_BONE, contains: true) is { } joint && reader.Has(LeftDown)) clip = CreateClip(reader, joint);
    }

    ZqfObjMovieClip CreateClip(ZqfObjectReader reader, Node joint)
    {
        var created = ZqfObjMovieClip.Create(LeftDown, reader, textureIndex: 0);
        created.Node.SetParent(joint);
        created.Node.Position = AdjustPosition;
        created.Node.Scale *= AdjustScale with { Z = ZQF_FV_Z_SCALE };
        created.Node.Angles = new(0, 0, BaseAngle + AdjustRotate);
        created.SetLocalZ(AdjustPosition.Z);
        return created;
    }
}
