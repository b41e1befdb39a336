/*
 * Spawns a button for each banner that is still running, and closes itself after one is picked.
 * Setup can run again: it clears the old buttons first, then hands the new ones to the base menu.
 * Whether the strip scrolls is settled a little later, when the layout has its sizes.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Settings;

/// <summary>The strip of banners that the server lists.</summary>
[Screen(SubLayerType.PotMainActiveMenu, LayerType.Back)]
public sealed class PotMainActiveMenu : PotMainSubMenu<ActiveMenuList>
{
    [FromTemplate] PotActiveButton mainTemplate = null!;
    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] Box buttonGroup = null!;

    /// <summary>The first banner.</summary>
    public Box? FocusButton { get; private set; }

    public Vector3 FocusButtonPosition => FocusButton?.WorldPosition ?? Vector3.Zero;

    /// <summary>Shows the banners that haven't ended.</summary>
    public void Setup(
        IEnumerable<ActiveMenuList> banners, bool tutorial, IUserNoticeModel? notice, Action<ActiveMenuList> onSelect, Action? onClose)
    {
        buttonGroup.RemoveChildren();

        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // An end date of 0 means no end. ToList spawns the buttons once here; without it, each
        // further pass over the query would spawn them again.
        var buttons = banners.Where(banner => banner.EndDate == 0 || banner.EndDate >= now).Select(CreateButton).ToList();
        // Null when no banner is left, and FocusButtonPosition is then zero.
        FocusButton = (Box?)buttons.FirstOrDefault();
        SetButtonRects(buttons);
        Setup(tutorial, notice, onSelect, onClose);
        AdjustLayoutAsync().Forget(Gone);
    }

    /// <summary>Shows one banner without its time, for a guide to point at.</summary>
    public void SetupForTutorial(ActiveMenuList banner, Action onSelectGacha) =>
        Setup([new ActiveMenuList(banner) { EndDate = 0 }], tutorial: true, notice: null, _ => onSelectGacha(), onClose: null);

    Node CreateButton(ActiveMenuList banner)
    {
        var view = mainTemplate.Spawn(buttonGroup);
        view.Setup(banner);
        view.Button.Clicked.Subscribe(_ =>
        {
            Select(banner);
            Close();
        }).AddTo(view);
        return view.Button.Node;
    }

    async Task AdjustLayoutAsync()
    {
        // The group's width isn't settled in the frame in which its buttons are spawned.
        await Wait.Frames(2, Gone);
        // Buttons 900 wide in a view of 750 scroll; at 750 or less the strip stays fixed.
        scrollRect.Enabled = buttonGroup.Rect.Width > scrollRect.Box.Rect.Width;
    }
}
