/*
 * Joins the list of themes with the buttons and banners around it. The owner hands over callbacks
 * by Setup and themes by InitTheme, and Updater does the work on rows, tabs and note. Clicks are
 * subscribed on opening but look up their callback when they happen, so Setup may also come after
 * that.
 */
namespace Varnel.Ostrel.Shop;

/// <summary>The shop's front: the themes on sale.</summary>
[Screen(SubLayerType.LootboxTheme, LayerType.Back)]
public sealed class LootboxThemeList : AbstractSubLayer
{
    [FromTemplate] Q7Button closeButton = null!, premiumNoteButton = null!, openClosedShopButton = null!;
    [FromTemplate] Node shopOpenBanner = null!, premiumOpenBanner = null!;

    Action? onClose, onOpenClosedTheme, onOpenPremiumNote;

    [FromTemplate] public LootboxThemeListUIUpdate Updater { get; private set; } = null!;

    public override bool IgnoreBack => true;

    public void Setup(Action onClose, Action onOpenClosedTheme, Action onOpenPremiumNote)
    {
        this.onClose = onClose;
        this.onOpenClosedTheme = onOpenClosedTheme;
        this.onOpenPremiumNote = onOpenPremiumNote;
    }

    public void InitTheme(ThemeListUpdateParam param)
    {
        Updater.InitTheme(param);
        // Needs both the Shop tab and an open note, so a change of tab hides it too.
        premiumNoteButton.Node.Active = param is { Category: MainCategory.Shop, IsPremiumNoteOpen: true };
    }

    public void UpdateShopBadge(bool open, bool isPremiumOpen)
    {
        // At most one banner shows: if both flags are true, the premium one wins.
        shopOpenBanner.Active = open && !isPremiumOpen;
        premiumOpenBanner.Active = isPremiumOpen;
    }

    /// <summary>
    /// Lasts until the next InitTheme, which works out both the button and the note anew.
    /// </summary>
    public void ForceHidePremiumNoteInfo()
    {
        premiumNoteButton.Node.Active = false;
        Updater.TogglePremiumInfoHeader(waitId: null);
    }

    public void SetTutorialMode(bool tutorial)
    {
        Updater.SetTutorialMode(tutorial);
        // In the tutorial the close button stays in sight but can't be tapped, while the way to
        // the ended themes disappears.
        closeButton.Interactable = openClosedShopButton.Node.Active = !tutorial;
    }

    protected override Task OnOpen()
    {
        closeButton.Clicked.Subscribe(_ => onClose?.Invoke()).AddTo(this);
        premiumNoteButton.Clicked.Subscribe(_ => onOpenPremiumNote?.Invoke()).AddTo(this);
        openClosedShopButton.Clicked.Subscribe(_ => onOpenClosedTheme?.Invoke()).AddTo(this);
        return base.OnOpen();
    }
}
