/*
 * Shows an item's small picture, rarity and attributes, and reports taps with the id of the item
 * shown last. Setup may run again for another item: the buttons are wired once and read
 * CurrentItemId at the tap. Both buttons are optional, and without them the related calls do
 * nothing.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>An item's picture with its rarity and attributes. Features derive their own cells from it.</summary>
public class ItemCell : Component
{
    const float PopScale = 1.05f;
    const double PopTime = 0.1;

    [FromTemplate] Q7Button? button;
    [FromTemplate] Q7Image thumb = null!;
    [FromTemplate] Q7Button? delButton;
    [FromTemplate] Q7Image rarityIcon = null!;
    [FromTemplate] Q7Image[] attributeIcons = [];
    [FromTemplate] ItemRaritySpriteHolder raritySprites = null!;
    [FromTemplate] ItemAttributeSpriteHolder attributeSprites = null!;

    /// <summary>
    /// Replaced by each Setup; null when no callback was given, and taps then do nothing.
    /// </summary>
    Action<string>? onSelectDefault;

    public string CurrentItemId { get; set; } = "";

    /// <summary>Reports the item at each tap on the delete button.</summary>
    public Observable<string> SelectDeleteSubject => delButton?.Clicked.Select(_ => CurrentItemId) ?? Observable.Empty<string>();

    public Box ThumbRectTransform => thumb.Box;

    public void Setup(
        string itemId, ItemCategory category, ItemRarity rarity, IReadOnlyList<ItemAttribute>? attributes,
        bool setNativeSize = false, Action<string>? onSelect = null)
    {
        CurrentItemId = itemId;
        onSelectDefault = onSelect;
        thumb.ShowSmall(itemId, category, setNativeSize);
        raritySprites.Show(rarityIcon, rarity);
        // A null list counts as empty, which hides all the attribute slots.
        attributeSprites.Show(attributeIcons, attributes ?? []);
    }

    /// <summary>
    /// An override replaces the callback given to Setup unless it calls this method.
    /// </summary>
    public virtual void OnSelect() => onSelectDefault?.Invoke(CurrentItemId);

    /// <summary>The picture swells briefly.</summary>
    public void Pop() => thumb.Box.Pulse(PopScale, PopTime);

    public void SetButtonInteract(bool interactable) => button?.Node.Get<Image>()!.Hits = interactable;

    public void SetButtonActive(bool active) => button?.Node.Active = active;

    /// <summary>
    /// A derived cell that overrides OnCreate must call this one, or taps no longer reach OnSelect.
    /// </summary>
    protected override void OnCreate() => button?.Clicked.Subscribe(_ => OnSelect()).AddTo(this);
}
