/*
 * Draws an item's icon from its id, category, rarity and attributes, and switches its extra parts
 * by a set of flags. Setup stores the values and runs Draw, which sets the size, picture and marks
 * afresh; the option methods end in Apply, which changes some of what Draw has set. So a reused
 * widget needs its options applied again after each Setup, though the old flags are still stored.
 * Taps are wired once in OnCreate and look up the item and the callbacks when they happen, so
 * reuse needs no new wiring.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Noteboard;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>
/// An item's icon with optional buttons and marks. Lists reuse it: <c>Setup</c>, then <see cref="SetOptions"/>, then labels, functions and
/// properties as needed. It centres its icon on its parent's pivot; a count below the icon hangs out at the bottom.
/// </summary>
public class CommonItem : Component
{
    /// <summary>The usual room between the frame and the picture, both sides together.</summary>
    public const float IconMargin = 12;
    /// <summary>
    /// Added to the box's height for a count below the icon: at X160 the box becomes 192 high.
    /// </summary>
    public const float LabelHeight = 32;

    /// <summary>
    /// Extra shift of a count inside the icon, on both axes: the tag moves by -5 and 32 + 5 = 37.
    /// </summary>
    const float InnerLabelAdjust = 5;

    /// <summary>At other sizes the marks stay as the template has them.</summary>
    static readonly Dictionary<Size, (float Rarity, float Attribute)> MarkSides = new()
    {
        [Size.X160] = (40, 36),
        [Size.X224] = (55, 47),
    };

    [FromTemplate] Box iconFrame = null!;
    [FromTemplate] Q7Button? btnMain;
    [FromTemplate] Q7Image thumb = null!;
    [FromTemplate] Q7Image rarity = null!;
    [FromTemplate] Q7Image[] attributes = [];
    [FromTemplate] ItemRaritySpriteHolder raritySprites = null!;
    [FromTemplate] ItemAttributeSpriteHolder attributeSprites = null!;
    [FromTemplate] Q7Button wishButton = null!;
    [FromTemplate] WishGraphic wishGraphic = null!;
    [FromTemplate] Q7Button lockButton = null!;
    [FromTemplate] ToggledGraphic lockToggle = null!;
    [FromTemplate] Q7Button deleteButton = null!;
    [FromTemplate] Q7Button selectCheckButton = null!;
    [FromTemplate] ToggledGraphic selectToggle = null!;
    [FromTemplate] Box countTag = null!;
    [FromTemplate] Label havingCount = null!;
    [FromTemplate] Q7Image background = null!;
    [FromTemplate] ItemExchangeFrame itemExchangeFrame = null!;

    /// <summary>Each is shown while all of its flags are set.</summary>
    [FromTemplate] List<Option> options = [];

    /// <summary>
    /// The flags of the last Apply. Setup doesn't clear them.
    /// </summary>
    ItemShow content;
    /// <summary>
    /// Set once the count tag has been moved into the icon, since that move is relative and must
    /// not add up.
    /// </summary>
    bool isChangedPos;
    /// <summary>
    /// Made at the first binding. Each holds one subscription and ends it when the next takes its
    /// place.
    /// </summary>
    SerialDisposable? lockBinding, selectBinding;
    Action<string>? onSelect, onWish, onLock, onDelete, onToggleSelect;

    /// <summary>
    /// Setting these properties redraws nothing, as Draw runs only from Setup, which overwrites
    /// them. Taps do report a changed ItemId at once.
    /// </summary>
    public string ItemId { get; set; } = "";
    public ItemCategory Category { get; set; }
    public ItemRarity Rarity { get; set; }
    public IReadOnlyList<ItemAttribute> Attributes { get; set; } = [];
    public Size Size { get; set; } = Size.X160;
    public float Margin { get; set; }
    public bool SetNativeSize { get; set; }

    public void Setup(
        ClientItemMst itemMaster, Action<string>? onSelect, Size size, float margin = IconMargin, bool setNativeSize = false) =>
        Setup(itemMaster.Id, itemMaster.Category, itemMaster.Rarity, itemMaster.Attributes, onSelect, size, margin, setNativeSize);

    /// <param name="onSelect">Without it the icon stops being a button for good, and taps reach what lies below.</param>
    public void Setup(
        string itemId, ItemCategory category, ItemRarity rarity, IReadOnlyList<ItemAttribute>? attributes, Action<string>? onSelect,
        Size size, float margin = IconMargin, bool setNativeSize = false)
    {
        ItemId = itemId;
        Category = category;
        Rarity = rarity;
        Attributes = attributes ?? [];
        Size = size;
        Margin = margin;
        SetNativeSize = setNativeSize;
        this.onSelect = onSelect;
        // Live guards against a button that is absent or that an earlier Setup has destroyed; the
        // other uses of btnMain go through it for the same reason.
        if (onSelect == null) btnMain.Live()?.Node.Destroy();
        Draw();
    }

    /// <summary>
    /// Replaces the whole set, so a call without flags leaves None.
    /// </summary>
    public void SetOptions(params ReadOnlySpan<ItemShow> flags) => Apply(Union(flags));

    public void AddOptions(params ReadOnlySpan<ItemShow> flags) => Apply(content | Union(flags));

    public void RemoveOptions(params ReadOnlySpan<ItemShow> flags) => Apply(content & ~Union(flags));

    /// <summary>
    /// Needs each bit of the option: with only HavingCount (8) set, asking for HavingCount |
    /// InnerLabel (65544) gives 8, which isn't equal, so false. None is met by any content.
    /// </summary>
    public bool HasOption(ItemShow option) => (content & option) == option;

    /// <summary>Shows a count whatever the options say. An empty text changes nothing.</summary>
    public void SetLabels(string? havingCount)
    {
        if (string.IsNullOrEmpty(havingCount)) return;

        // Comes after the options, because Apply sets the state of the parts in its list again and
        // could hide the tag.
        countTag.Active = true;
        this.havingCount.Text = havingCount;
    }

    /// <summary>
    /// Replaces all four callbacks: one that is left out becomes null, and its button then does
    /// nothing. SetProperties, in contrast, leaves alone what isn't given.
    /// </summary>
    public void SetFunctions(
        Action<string>? onWish = null, Action<string>? onLock = null,
        Action<string>? onDelete = null, Action<string>? onToggleSelect = null)
    {
        this.onWish = onWish;
        this.onLock = onLock;
        this.onDelete = onDelete;
        this.onToggleSelect = onToggleSelect;
    }

    /// <summary>Follows the given states in place of the earlier ones. One that isn't given stays bound as it was.</summary>
    public void SetProperties(
        Observable<WishType>? wishProperty = null, Observable<bool>? lockProperty = null, Observable<bool>? toggleSelectProperty = null)
    {
        // The heart keeps its own subscription and replaces it in the same way as Bind.
        if (wishProperty != null) wishGraphic.Follow(wishProperty);
        if (lockProperty != null) Bind(ref lockBinding, lockProperty, lockToggle.Set);
        if (toggleSelectProperty != null) Bind(ref selectBinding, toggleSelectProperty, selectToggle.Set);
    }

    public void SetButtonInteract(bool interactable) => btnMain.Live()?.Node.Get<Image>()!.Hits = interactable;

    /// <summary>
    /// Comes after Setup, since Draw sets the heart back to full opacity.
    /// </summary>
    public void ChangeWishImage() => wishGraphic.ChangeWishImage();

    public virtual void OnSelect() => onSelect?.Invoke(ItemId);

    protected override void OnCreate()
    {
        // Calls the virtual method, so a derived item's override receives the tap.
        btnMain.Live()?.Clicked.Subscribe(_ => OnSelect()).AddTo(this);
        wishButton.Clicked.Subscribe(_ => onWish?.Invoke(ItemId)).AddTo(this);
        lockButton.Clicked.Subscribe(_ => onLock?.Invoke(ItemId)).AddTo(this);
        deleteButton.Clicked.Subscribe(_ => onDelete?.Invoke(ItemId)).AddTo(this);
        selectCheckButton.Clicked.Subscribe(_ => onToggleSelect?.Invoke(ItemId)).AddTo(this);
    }

    static ItemShow Union(ReadOnlySpan<ItemShow> flags)
    {
        var all = ItemShow.None;
        foreach (var flag in flags) all |= flag;
        return all;
    }

    /// <summary>
    /// Assigning to the SerialDisposable ends the previous subscription, so a reused item no longer
    /// shows the state of the one before it. AddTo ends the last one together with the component.
    /// </summary>
    void Bind<T>(ref SerialDisposable? binding, Observable<T> state, Action<T> show) =>
        (binding ??= new SerialDisposable().AddTo(this)).Disposable = state.Subscribe(show);

    void Draw()
    {
        // The enum's values are the side lengths themselves, so X160 gives 160 and, with the usual
        // margin, a picture of 148.
        var side = (float)Size;
        // Makes the box square again, which also takes away the height that PlaceCount had added.
        Box.Grow = iconFrame.Grow = new(side);
        Node.Position = Node.Position with { Y = side / 2 };
        thumb.Box.Grow = new(side - Margin);
        thumb.ShowSmall(ItemId, Category, SetNativeSize);
        // Undoes the fade that ChangeWishImage may have left from an earlier use.
        wishGraphic.ResetWishImage();
        // Shows the rarity mark again if the rarity has a sprite, even after HideRarity had hidden
        // it.
        raritySprites.Show(rarity, Rarity);
        attributeSprites.Show(attributes, Attributes);
        if (!MarkSides.TryGetValue(Size, out var marks)) return;

        rarity.Box.Grow = new(marks.Rarity);
        foreach (var slot in attributes) slot.Box.Grow = new(marks.Attribute);
    }

    void Apply(ItemShow shown)
    {
        content = shown;
        // A part whose mask is None is shown by each Apply, as HasOption is true for it.
        foreach (var option in options) option.Part.Active = HasOption(option.When);
        if (HasOption(ItemShow.HavingCount)) PlaceCount();
        // Without the flag the background stays active and only its alpha drops to 0.01.
        background.Color = background.Color with { A = HasOption(ItemShow.Background) ? 1 : 0.01f };
        // Wish wins when both exchange flags are set; with neither, the frame gets All.
        itemExchangeFrame.Setup(
            HasOption(ItemShow.SelectExchangeWish) ? PeloraNoteExchangeItemType.Wish
            : HasOption(ItemShow.SelectExchangeGive) ? PeloraNoteExchangeItemType.Give
            : PeloraNoteExchangeItemType.All);
        // Stands after the loop so that it has the last word on the mark. It only hides: the next
        // Setup brings the mark back.
        if (HasOption(ItemShow.HideRarity)) rarity.Node.Active = false;
    }

    void PlaceCount()
    {
        // Computed from Size, not from the present height, so repeated calls don't make the box
        // grow further.
        if (!HasOption(ItemShow.InnerLabel)) Box.Grow = Box.Grow with { Y = (float)Size + LabelHeight };
        else if (!isChangedPos)
        {
            isChangedPos = true;
            countTag.Shift += new Vector2(-InnerLabelAdjust, LabelHeight + InnerLabelAdjust);
        }
    }

    sealed class Option
    {
        [FromTemplate] public ItemShow When { get; init; }
        [FromTemplate] public Node Part { get; init; } = null!;
    }
}
