namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;
using static AvorinDef;
using static AvorinDef.AvorinItemType;

public partial class Avorin
{
    /// <summary>The kinds that come off when an item of a kind is put on.</summary>
    static readonly Dictionary<AvorinItemType, AvorinItemType[]> replacedKinds = new()
    {
        [FRONT_HAIR] = [FRONT_HAIR],
        [BACK_HAIR] = [BACK_HAIR],
        [SHOES] = [SHOES],
        [ONE_PIECE] = [ONE_PIECE, TOPS, BOTTOMS],
        [TOPS] = [TOPS, ONE_PIECE],
        [BOTTOMS] = [BOTTOMS, ONE_PIECE],
    };

    readonly List<AvorinItem> itemList = [];

    /// <summary>In the order in which they were put on.</summary>
    public IReadOnlyList<AvorinItem> AttachItemList => itemList;

    /// <summary>How much faster the worn items make the avatar.</summary>
    public float ActRunSpeed => OverridingItem(AnimationType.Run)?.actRunSpeed ?? 1;
    public float ActWalkSpeed => OverridingItem(AnimationType.Walk)?.actWalkSpeed ?? 1;

    /// <summary>The first worn item with this id.</summary>
    public AvorinItem? FindItem(string id) => itemList.Find(item => item.itemId == id);

    /// <summary>Puts an item on in place of the visible ones of its kind. One that fits no bone is destroyed.</summary>
    public void AttachItem(AvorinItem? item)
    {
        if (item == null) return;

        if (replacedKinds.TryGetValue(item.ItemType, out var kinds))
            foreach (var worn in itemList.FindAll(worn => !worn.Pushed && kinds.Contains(worn.ItemType))) DetachItem(worn);

        Render.AddItem(item);
        MoveOntoBones(item);
        if (item.AttachList.Count == 0)
        {
            Render.RemoveItem(item);
            item.DestroyItem();
            return;
        }

        item.RootObject.SetParent(ItemsRoot ?? Node);
        itemList.Add(item);
        UpdateForcePush(item);
        Turn(item);
        SetFlagsApplied(item, applied: true);
        if (item is { ItemType: FRONT_HAIR, FashionFlag: { } hair }) hairColors = [hair.colorHcA, hair.colorHcB];
        UpdateFaceColors();
        if (!SafeActiveSelf) PushItem(item);
    }

    public void DetachItem(string id) => DetachItem(FindItem(id));

    /// <summary>Takes an item off and destroys it.</summary>
    public void DetachItem(AvorinItem? item)
    {
        if (item == null || !itemList.Remove(item)) return;

        Render.RemoveItem(item);
        SetFlagsApplied(item, applied: false);
        item.DestroyItem();
        PlaceItems();
    }

    /// <summary>Lets the items lie over each other as if they had been put on in this order, and any others after them.</summary>
    public void Arrange(List<string> ids)
    {
        var arranged = itemList.OrderBy(item => ids.IndexOf(item.itemId) is >= 0 and var at ? at : ids.Count).ToList();
        itemList.Clear();
        itemList.AddRange(arranged);
        PlaceItems();
        UpdateHeadItems();

        // Of two at the same depth the one whose node comes later is in front.
        foreach (var item in itemList) item.RootObject.Index = int.MaxValue;
    }

    /// <summary>Makes a worn eye, eyebrow or mouth item the one that clips move.</summary>
    public void checkFaceParts(AvorinItem item)
    {
        BindFace(item);
        UpdateFaceColors();
    }

    public void ToggleItemParticles(bool on)
    {
        foreach (var item in itemList) item.ToggleParticles(on);
    }

    /// <summary>Moves the items' own animations to one random phase, so that avatars in like clothes don't move in step.</summary>
    public void UpdateAnimationsRandom()
    {
        var seconds = Dice.Next(0f, 10000f);
        foreach (var item in itemList)
            if (item.RootObject.Get<Animator>() is { } animator && animator.Now() is var state)
                animator.Play(state.Name, state.Length > 0 ? (float)(seconds % state.Length / state.Length) : 0);
            else item.RootObject.Get<H6FashionObject>()?.UpdateClip(seconds);
    }

    void PlaceItems()
    {
        for (var i = 0; i < itemList.Count; i++)
            foreach (var node in itemList[i].AttachList)
                ItemDepth.Place(node, node.Parent!.Name, itemList[i].ItemType, itemList[i].ItemPriority, i);
    }

    void MoveOntoBones(AvorinItem item)
    {
        foreach (var name in BoneNameList)
        {
            if (Find(name).Live() is not { } bone) continue;

            while (item.RootObject.Search(name, contains: true) is { } node)
            {
                item.AddAttachObject(node, node.Parent!);
                node.SetParent(bone);
                ItemDepth.Place(node, name, item.ItemType, item.ItemPriority, itemList.Count);
            }
        }
    }

    void BindFace(AvorinItem item)
    {
        if (facialAnimController == null || item.FacialType is not { } part) return;

        facialAnimController.BindItem(part, item.RootObject, direction.Value);
        facialAnimController.ResetAnimation();
        if (part == FacialAnimController.FacialType.k_Eye)
            eyeColorType = item.ColorTransFlag is { MultiColor: true } ? EyeColorType.IMMEDIATE_VALUE : EyeColorType.PALLET_INDEX;
    }

    FashionActFlag? OverridingItem(AnimationType type)
    {
        for (var i = itemList.Count - 1; i >= 0; i--)
            if (itemList[i].FashionActFlag is { } flag && flag.GetFashionActMap().ContainsKey(type)) return flag;
        return null;
    }
}
