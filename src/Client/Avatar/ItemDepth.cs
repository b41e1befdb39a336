/*
 * Computes the local Z of an item's node on an avatar bone, where the lower value lies in front.
 * Place turns the priority into a layer, adds a small step for the order of putting on, and lets
 * DepthOf combine them with the depth that the node's name or the bone calls for. On a torso bone
 * it then also sets one node below the target.
 */
namespace Varnel.Ostrel.Avatar;

using static AvorinDef;

/// <summary>Decides what lies in front within one avatar: by bone, then by the item's priority, then by who was put on later.</summary>
public static class ItemDepth
{
    /// <summary>
    /// One layer equals 400 steps, so the order of putting on decides only within a priority while
    /// far fewer items than that are worn.
    /// </summary>
    const float ITEM_Z_WEIGHT = -0.00005f, LAYER_Z_WEIGHT = -0.02f;

    static readonly string[] faceBones =
    [
        BoneDownEAL, BoneDownEAR, BoneDownEYB_L, BoneDownEYB_R, BoneDownNS, BoneDownEYE_L, BoneDownEYE_R, BoneDownMT, BoneDownCK,
        BoneDownFace, BoneDownF4, BoneDownF5, BoneDownF6, BoneUpEAL, BoneUpEAR, BoneUpFace,
    ];

    /// <summary>
    /// Each of these needs an entry in subBones too, since DepthOf relies on finding a depth for
    /// them.
    /// </summary>
    static readonly string[] faceSubBones = [BoneDownFAB_S, BoneDownCK_S, BoneDownMT_S, BoneDownEYE_S, BoneDownNS_S];

    /// <summary>The first entry whose name a node's contains gives its depth.</summary>
    static readonly (string Name, float Z)[] subBones =
    [
        (BoneDownEXT_BF, BoneZ_EXT_BF), (BoneDownEXT_uBF, BoneZ_EXT_uBF), (BoneUpEXT_BF, BoneZ_uEXT_BF), (BoneUpEXT_uBF, BoneZ_uEXT_uBF),
        (BoneDownARFBCL, BoneZ_ARFBCL), (BoneDownBCL, BoneZ_BCL), (BoneUpARFBCL, BoneZ_uARFBCL), (BoneUpBCL, BoneZ_uBCL),
        (BoneDownFHR, BoneZ_FHR), (BoneDownFuHR, BoneZ_FuHR), (BoneUpBHR, BoneZ_BHR), (BoneUpBuHR, BoneZ_BuHR),
        (BoneDownHead_S, BoneZ_H), (BoneDownBody_S, BoneZ_B), (BoneDownALT_S, BoneZ_ALT), (BoneDownALB_S, BoneZ_ALB),
        (BoneDownART_S, BoneZ_ART), (BoneDownARB_S, BoneZ_ARB), (BoneDownLL_S, BoneZ_LL), (BoneDownLR_S, BoneZ_LR),
        (BoneDownFAB_S, BoneZ_FAB), (BoneDownCK_S, BoneZ_CK), (BoneDownMT_S, BoneZ_MT),
        (BoneDownEYE_S, BoneZ_EYE), (BoneDownNS_S, BoneZ_NS),
        (BoneUpHead_S, BoneZ_uH), (BoneUpBody_S, BoneZ_uB), (BoneUpALT_S, BoneZ_uALT), (BoneUpALB_S, BoneZ_uALB),
        (BoneUpART_S, BoneZ_uART), (BoneUpARB_S, BoneZ_uARB), (BoneUpLL_S, BoneZ_uLL), (BoneUpLR_S, BoneZ_uLR), (BoneUpFAB_S, BoneZ_uFAB),
    ];

    static readonly Dictionary<string, float> limbs = new()
    {
        [BoneDownALB] = BoneZ_ALB,
        [BoneDownALT] = BoneZ_ALT,
        [BoneDownARB] = BoneZ_ARB,
        [BoneDownART] = BoneZ_ART,
        [BoneDownLL] = BoneZ_LL,
        [BoneDownLR] = BoneZ_LR,
        [BoneUpALB] = BoneZ_uALB,
        [BoneUpALT] = BoneZ_uALT,
        [BoneUpARB] = BoneZ_uARB,
        [BoneUpART] = BoneZ_uART,
        [BoneUpLL] = BoneZ_uLL,
        [BoneUpLR] = BoneZ_uLR,
    };

    /// <summary>Below a node on the torso, the first of these has a depth of its own.</summary>
    static readonly Dictionary<string, string[]> torsoChildren = new()
    {
        [BoneDownBody] = [BoneDownARFBCL, BoneDownBCL, BoneDownEXT_BF, BoneDownEXT_uBF],
        [BoneUpBody] = [BoneUpARFBCL, BoneUpBCL, BoneUpEXT_BF, BoneUpEXT_uBF],
    };

    /// <summary>Gives its depth to a node on a bone, of an item that was put on after <paramref name="count"/> others.</summary>
    public static void Place(Node target, string bone, AvorinItemType kind, ItemPriority priority, int count)
    {
        // With a count of 3 and PRI_OUTER, step is -0.0002 and layer -0.06 - 0.0002 = -0.0602.
        var step = (count + 1) * ITEM_Z_WEIGHT;
        var layer = LayerOf(priority) + step;
        target.Position = target.Position with { Z = DepthOf(target.Name, bone, kind, layer, step) };

        foreach (var name in torsoChildren.GetValueOrDefault(bone, []))
        {
            if (target.Search(name, contains: true) is not { } child) continue;

            // The names in torsoChildren all occur in subBones, so the value is not null.
            child.Position = child.Position with { Z = SubBoneOf(name)!.Value + layer };
            break;
        }
    }

    static float DepthOf(string name, string bone, AvorinItemType kind, float layer, float step)
    {
        var sub = SubBoneOf(name);
        // Pieces of the face take the step but no layer, so priority has no effect on them.
        if (bone == BoneDownHead && faceSubBones.Any(name.Contains)) return sub!.Value - BoneZ_H + step;
        // Without a depth in the name the difference is null and HeadDepth steps in. Hair gets
        // neither layer nor step, so its depth is the same whatever was put on before.
        if (bone is BoneDownHead or BoneUpHead)
            return (sub - BoneZ_H ?? HeadDepth(bone, kind)) + (kind is AvorinItemType.FRONT_HAIR or AvorinItemType.BACK_HAIR ? 0 : layer);
        if (bone is BoneDownBody or BoneUpBody or BoneDownFrame or BoneUpFrame) return (sub ?? 0) + layer;
        // The limb's depth is taken off the name's: a node whose name yields BoneZ_ALT gets 0 on
        // BoneDownALT, plus the layer.
        if (limbs.TryGetValue(bone, out var limb)) return (sub - limb ?? 0) + layer;

        var stacks = kind == AvorinItemType.ACCESSORY || bone is BoneDownCK or BoneDownEAL or BoneDownEAR;
        // An item on BoneDownEYE_L that is no accessory gets exactly 0; an accessory there gets
        // the step alone.
        return (stacks ? step : 0) + (faceBones.Contains(bone) ? 0 : layer);
    }

    /// <summary>For nodes on the head that name no depth. Hats and hoods lie over the fringe.</summary>
    static float HeadDepth(string bone, AvorinItemType kind) => (bone, kind) switch
    {
        (BoneDownHead, AvorinItemType.FRONT_HAIR or AvorinItemType.ONE_PIECE or AvorinItemType.ACCESSORY) => BoneZ_FHR - BoneZ_H,
        (BoneDownHead, AvorinItemType.BACK_HAIR) => BoneZ_FuHR - BoneZ_H,
        (BoneUpHead, AvorinItemType.FRONT_HAIR) => BoneZ_BHR - BoneZ_uH,
        (BoneUpHead, AvorinItemType.BACK_HAIR) => BoneZ_BuHR - BoneZ_uH,
        _ => 0,
    };

    /// <summary>
    /// Inner gives -0.02, normal -0.04, outer -0.06 and accessory -0.08, while underwear stays a
    /// single step from 0.
    /// </summary>
    static float LayerOf(ItemPriority priority) => priority switch
    {
        ItemPriority.PRI_UNDERWEAR => ITEM_Z_WEIGHT,
        ItemPriority.PRI_INNER => LAYER_Z_WEIGHT,
        ItemPriority.PRI_OUTER => 3 * LAYER_Z_WEIGHT,
        ItemPriority.PRI_ACCESSORY => 4 * LAYER_Z_WEIGHT,
        _ => 2 * LAYER_Z_WEIGHT,
    };

    static float? SubBoneOf(string name)
    {
        // A name that contains two entries takes the earlier, so an entry whose text includes
        // another's must stand before it.
        foreach (var (sub, z) in subBones)
            if (name.Contains(sub)) return z;
        return null;
    }
}
