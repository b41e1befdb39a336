/*
 * Keeps the wanted type, item and flags in fields and brings them to the balloon and its picture
 * in one step, UpdateIconShow. ShowIcon, HideIcon(true) and OnEnable run that step. While the node
 * isn't running it does nothing, so the fields hold the state until OnEnable applies it.
 */
namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Master;

/// <summary>The balloon over the left decoration, with the picture of the room's tune.</summary>
public sealed class DecoLeftOverhead : Component
{
    const double FadeTime = 0.5;

    [FromTemplate] Balloon balloon = null!;
    [FromTemplate] CommonItem itemThumbnail = null!;
    [FromTemplate] Node emptyItem = null!;

    ClientItemMst? currentItem;
    /// <summary>
    /// iconHide wins over iconShow: the balloon opens only with iconShow set and iconHide clear.
    /// </summary>
    bool iconShow, iconHide, isFading;

    public enum DecoLeftUIType { None, SoundItem }

    public DecoLeftUIType Type { get; private set; }

    /// <summary>Shows with the next <see cref="ShowIcon"/>.</summary>
    public void SetType(DecoLeftUIType type, ClientItemMst? item)
    {
        Type = type;
        currentItem = item;
    }

    public void ShowIcon(bool show)
    {
        iconShow = show;
        UpdateIconShow();
    }

    /// <summary>A hidden balloon comes back only with the next <see cref="ShowIcon"/>.</summary>
    public void HideIcon(bool hide)
    {
        iconHide = hide;
        if (hide) UpdateIconShow();
    }

    public void PeepIcon()
    {
        if (Type != DecoLeftUIType.None && balloon.IsHidden) balloon.Peep();
    }

    public async Task FadeOutIconAsync()
    {
        // A second call during the fade returns at once, so the balloon gets only one fade
        // trigger.
        if (isFading || iconHide || Type == DecoLeftUIType.None) return;

        isFading = true;
        balloon.FadeOut();
        await Wait.Seconds(FadeTime, Gone);
        // Also clears iconShow, so a later OnEnable doesn't open the faded balloon again.
        ShowIcon(false);
        isFading = false;
    }

    public bool IsHit(Camera camera, Vector2 screenPoint) => Node.Running && balloon.IsHit(camera, screenPoint);

    protected override void OnEnable() => UpdateIconShow();

    void UpdateIconShow()
    {
        if (!Node.Running) return;

        balloon.Show(iconShow && !iconHide && Type == DecoLeftUIType.SoundItem);
        // Picture and empty picture exclude each other, and depend on the item alone, not on Type.
        itemThumbnail.Node.Active = currentItem is not null;
        emptyItem.Active = currentItem is null;
        if (currentItem is null) return;

        itemThumbnail.Setup(currentItem, onSelect: null, Size.X88);
        itemThumbnail.AddOptions(ItemShow.HideRarity);
    }
}
