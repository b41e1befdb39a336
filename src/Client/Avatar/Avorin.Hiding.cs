namespace Varnel.Ostrel.Avatar;

using static AvorinDef;
using static FashionFlag;
using static FashionFlag.FlagType;

public partial class Avorin
{
    static readonly (FlagType Flag, string Front, string Back)[] bodyTargets =
    [
        (k_HIDE_B, MeshDownBody, MeshUpBody),
        (k_HIDE_ART, MeshDownART, MeshUpART), (k_HIDE_ARB, MeshDownARB, MeshUpARB),
        (k_HIDE_ALT, MeshDownALT, MeshUpALT), (k_HIDE_ALB, MeshDownALB, MeshUpALB),
        (k_HIDE_LR, MeshDownLR, MeshUpLR), (k_HIDE_LL, MeshDownLL, MeshUpLL),
        (k_HIDE_EA, MeshDownEAL, MeshUpEAL), (k_HIDE_EA, MeshDownEAR, MeshUpEAR),
    ];

    /// <summary>What goes with the head.</summary>
    static readonly FlagType[] faceFlags = [k_HIDE_EA, k_HIDE_EYE, k_HIDE_MT, k_HIDE_NS, k_HIDE_EYB];

    /// <summary>The worn items whose flags count: all but those that <see cref="PushItem"/> has hidden.</summary>
    readonly HashSet<AvorinItem> flaggingItems = [];

    /// <summary>What clips have put into the hands, each with the hand's bone.</summary>
    readonly List<(Node Object, string Bone)> heldObjects = [];
    bool wearsSkirt;

    /// <summary>False while <see cref="SetSafeActive"/> hides the avatar.</summary>
    public bool SafeActiveSelf { get; private set; } = true;

    /// <summary>Hides or shows the whole avatar, whose clips run on meanwhile.</summary>
    public void SetSafeActive(bool active)
    {
        if (active == SafeActiveSelf) return;

        SafeActiveSelf = active;
        meshRoot?.Active = active;
        if (active) PopItemAll();
        else PushItemAll();
        boneRoot?.Active = true;
        Animation.PersonalityObjectEnable = active;
        SetAvorinActive(active);
    }

    /// <summary>Hides or shows what clips have placed beside the avatar.</summary>
    public void SetAvorinActive(bool active) => Find(ActionBone)?.Active = active;

    /// <summary>Switches one of the body's meshes, named as seen from the front and from behind.</summary>
    public void SetHideMesh(bool active, string nameLd, string? nameLu)
    {
        meshRoot?.Find(LeftDown)?.Search(nameLd)?.Active = active;
        if (nameLu != null) meshRoot?.Find(LeftUp)?.Search(nameLu)?.Active = active;
    }

    /// <summary>Hides a worn item until it was popped as often as pushed. What it covered shows meanwhile.</summary>
    public void PushItem(AvorinItem item)
    {
        item.Push();
        if (item.OwnPushCount == 1) SetFlagsApplied(item, applied: false);
    }

    public void PopItem(AvorinItem item)
    {
        item.Pop();
        if (item.OwnPushCount == 0) SetFlagsApplied(item, applied: true);
    }

    public void PushItemAll() => itemList.ForEach(PushItem);

    public void PopItemAll() => itemList.ForEach(PopItem);

    public void PushItemFashion(params IReadOnlyCollection<AvorinItemType> pushItemTypes) => ItemsOf(pushItemTypes).ForEach(PushItem);

    public void PopItemFashion(params IReadOnlyCollection<AvorinItemType> popItemTypes) => ItemsOf(popItemTypes).ForEach(PopItem);

    public void PushItemFashion(string itemId)
    {
        if (FindItem(itemId) is { } item) PushItem(item);
    }

    public void PopItemFashion(string itemId)
    {
        if (FindItem(itemId) is { } item) PopItem(item);
    }

    /// <summary>Pushes or pops the items of some kinds, except those that the player has locked on.</summary>
    public void HideEquipLockItems(bool hide, IReadOnlyCollection<AvorinItemType>? hideAvorinItemTypes)
    {
        if (hideAvorinItemTypes == null) return;

        var locked = Render.GetEquipLockItems(hideAvorinItemTypes).Select(item => item.itemId).ToHashSet();
        ItemsOf(hideAvorinItemTypes).FindAll(item => !locked.Contains(item.itemId)).ForEach(hide ? PushItem : PopItem);
    }

    /// <summary>Takes an item off if a worn one has the flag: so underwear makes way.</summary>
    public void HideTargetItem(string targetId, FlagType targetFrag)
    {
        if (itemList.Exists(item => item.HasFlag(targetFrag))) DetachItem(targetId);
    }

    /// <summary>
    /// Hides the items that make way for the personality's own objects, or for what a clip puts into the same hand, and those under a
    /// hood.
    /// </summary>
    public void UpdateForcePush() => itemList.ForEach(UpdateForcePush);

    public void UpdateForcePush(AvorinItem item)
    {
        var ignored = Personality?.IgnoreItems.Count(id => id == item.itemId) ?? 0;
        var covered = IsUnderHood(item) ? 1 : 0;
        item.SetForcePush(ignored + covered + (Render.HandItems.Contains(item) ? heldObjects.Count(SharesHand) : 0));

        bool SharesHand((Node Object, string Bone) held) => item.AttachList.Any(node => node.Parent == Find(held.Bone));
    }

    /// <summary>A hood leaves no room for the hats and bows that were put on before it, and would only show their tips.</summary>
    bool IsUnderHood(AvorinItem item) =>
        itemList.FindLastIndex(worn => worn.HasFlag(k_HIDE_HF) && flaggingItems.Contains(worn)) > itemList.IndexOf(item)
        && Render.HeadItems.Contains(item);

    void UpdateHeadItems()
    {
        foreach (var item in Render.HeadItems) UpdateForcePush(item);
    }

    void UpdateHands()
    {
        foreach (var item in Render.HandItems) UpdateForcePush(item);
    }

    List<AvorinItem> ItemsOf(IReadOnlyCollection<AvorinItemType> kinds) => itemList.FindAll(item => kinds.Contains(item.ItemType));

    void SetFlagsApplied(AvorinItem item, bool applied)
    {
        if (applied && itemList.Contains(item)) flaggingItems.Add(item);
        else flaggingItems.Remove(item);
        Animation.UpdateOverride(itemList);

        var flags = flaggingItems.SelectMany(worn => worn.FashionFlag?.flagList ?? []).ToHashSet();
        if (flags.Contains(k_HIDE_H)) flags.UnionWith(faceFlags);
        wearsSkirt = flags.Contains(k_SK);
        foreach (var (flag, front, back) in bodyTargets) SetHideMesh(!flags.Contains(flag), front, back);
        foreach (var worn in itemList) worn.HideParts(flags);
        UpdateHeadItems();
    }
}
