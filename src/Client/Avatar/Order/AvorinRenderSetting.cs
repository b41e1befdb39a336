namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using static AvorinDef;

/// <summary>Places one avatar in the drawing order, with what it wears and holds. Within the avatar, depth decides.</summary>
public sealed class AvorinRenderSetting : IUpdateRenderOrder
{
    static string defaultSortingLayerName = "";
    static int minOrder;
    static Func<string, ItemType> getItemType = _ => ItemType.None;

    readonly List<(AvorinItem Item, ItemType Type)> equipItems = [];
    readonly List<RenderOrder> orderItems = [], backItems = [], objectItems = [];

    /// <summary>Sprites of held objects that are flipped back when the avatar is mirrored, such as letters.</summary>
    readonly List<(int Id, WorldSprite Sprite)> confrontItems = [];

    IReadOnlyDictionary<AllLockType, bool>? lockedKinds;
    IReadOnlyCollection<string>? lockedIds;
    int currentOrder = 50, currentOffset, backItemOffset = -3;
    bool useOffset = true;

    public AvorinRenderSetting(Node root) => orderItems.Add(Collect(root));

    public int SortOrder => currentOrder + (useOffset ? currentOffset : 0);

    /// <summary>For what is added from now on.</summary>
    public string LayerName { get; set; } = defaultSortingLayerName;

    /// <summary>For all avatars built from now on.</summary>
    public static void SetParameter(string sortingLayerName, int minOrder, Func<string, ItemType> getItemType)
    {
        defaultSortingLayerName = sortingLayerName;
        AvorinRenderSetting.minOrder = minOrder;
        AvorinRenderSetting.getItemType = getItemType;
    }

    public void SetOffset(int add)
    {
        currentOffset = add;
        UpdateOrder(currentOrder);
    }

    public void UpdateOrder(int order)
    {
        useOffset = true;
        currentOrder = order;
        foreach (var part in orderItems) part.UpdateOrder(SortOrder);
        foreach (var part in backItems) part.UpdateOrder(SortOrder);
        foreach (var part in objectItems) part.UpdateOrder(SortOrder);
    }

    public void UpdateOrderForce(int order) => UpdateOrderForce(LayerName, order);

    /// <summary>Puts everything at just this order, without offsets or minimum.</summary>
    public void UpdateOrderForce(string layerName, int order)
    {
        useOffset = false;
        currentOrder = order;
        LayerName = layerName;
        foreach (var part in orderItems.Concat(backItems).Concat(objectItems)) part.UpdateOrderForce(layerName, order);
    }

    public void UpdateLayerNameForce(string layerName) => LayerName = layerName;

    /// <summary>How far behind the avatar its newest back accessory lies.</summary>
    public void SetBackItemOffset(int offset)
    {
        backItemOffset = offset;
        ArrangeBackOffset();
    }

    /// <summary>The item's parts must still lie below its root.</summary>
    public void AddItem(AvorinItem item)
    {
        var type = getItemType(item.itemId);
        equipItems.Add((item, type));
        var isBack = type == ItemType.AccessoryBack && item.RootObject.Get<OriginalOrder>() == null;
        (isBack ? backItems : orderItems).Add(Collect(item.RootObject));
        if (isBack) ArrangeBackOffset();
    }

    public void RemoveItem(AvorinItem item)
    {
        equipItems.RemoveAll(worn => worn.Item == item);
        orderItems.RemoveAll(part => part.Id == item.RootObject.Id);
        if (backItems.RemoveAll(part => part.Id == item.RootObject.Id) > 0) ArrangeBackOffset();
    }

    public void AddObject(Node root, Direction direction)
    {
        objectItems.Add(Collect(root));
        var whole = root.Get<RightDirectionParam>() != null;
        foreach (var sprite in root.Below<WorldSprite>(sleeping: true))
            if (whole || sprite.Node.Get<RightDirectionParam>() != null) confrontItems.Add((root.Id, sprite));
        UpdateDirection(direction);
    }

    public void RemoveObject(Node root)
    {
        objectItems.RemoveAll(part => part.Id == root.Id);
        confrontItems.RemoveAll(part => part.Id == root.Id);
    }

    public void UpdateDirection(Direction direction)
    {
        foreach (var (_, sprite) in confrontItems) sprite.FlipX = IsRight(direction);
    }

    /// <summary>Moves the held objects by this much from the avatar's order.</summary>
    public void UpdateObjectOrder(int order)
    {
        foreach (var part in objectItems) part.SetOffset(order);
    }

    /// <summary>What is worn in the hands.</summary>
    public IEnumerable<AvorinItem> HandItems => ItemsOf(ItemType.AccessoryRight, ItemType.AccessoryLeft);

    /// <summary>Hats, bows and the like.</summary>
    public IEnumerable<AvorinItem> HeadItems => ItemsOf(ItemType.AccessoryHead, ItemType.AccessoryHair);

    /// <summary>Pushes or pops the back accessories.</summary>
    public void HideEffectItems(bool hide) => Hide(hide, ItemsOf(ItemType.AccessoryBack));

    public void HideHandItems(bool hide) => Hide(hide, HandItems);

    /// <summary>What the player wants kept on during care: whole kinds, and single items.</summary>
    public void SetEquipLockSetting(
        IReadOnlyDictionary<AllLockType, bool>? equipLockItemTypeSetting, IReadOnlyCollection<string>? equipLockItems)
    {
        lockedKinds = equipLockItemTypeSetting;
        lockedIds = equipLockItems;
    }

    /// <summary>The worn items that are locked on, of these kinds or of any.</summary>
    public List<AvorinItem> GetEquipLockItems(IReadOnlyCollection<AvorinItemType>? hideAvorinItemTypes)
    {
        if (lockedKinds == null || lockedIds == null) return [];

        return
        [
            .. from kind in Enum.GetValues<AllLockType>()
               from type in ItemLockDefine.EquipLockTypeToItemType(kind)
               from worn in equipItems
               where worn.Type == type && (lockedKinds.GetValueOrDefault(kind) || lockedIds.Contains(worn.Item.itemId))
               where hideAvorinItemTypes?.Contains(worn.Item.ItemType) ?? true
               select worn.Item,
        ];
    }

    RenderOrder Collect(Node root) => new(root.Id, fashion: true, root, LayerName, SortOrder, minOrder, localOffset: 0);

    /// <summary>Each older back accessory lies one step further behind.</summary>
    void ArrangeBackOffset()
    {
        for (var i = 0; i < backItems.Count; i++) backItems[i].SetOffset(i + 1 - backItems.Count + backItemOffset);
    }

    IEnumerable<AvorinItem> ItemsOf(params ItemType[] types) =>
        equipItems.Where(worn => types.Contains(worn.Type)).Select(worn => worn.Item);

    static void Hide(bool hide, IEnumerable<AvorinItem> items)
    {
        foreach (var item in items)
            if (hide) item.Push();
            else item.Pop();
    }
}
