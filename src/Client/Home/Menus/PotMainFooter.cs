/*
 * Keeps the selected tab and its highlight, and tells the hub through two callbacks when to close
 * a sub-menu and when to open one. Taps and calls from code both go through Select, while
 * SelectMenu moves the highlight without telling the hub. Setup brings the callbacks and the
 * notices for normal play; SetupTutorialAsync replaces only the selection callback and limits taps
 * to one tab. Until they are set, the callbacks do nothing, so an early Select is harmless to the
 * hub.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Settings;
using Varnel.Ostrel.Tutorial;

/// <summary>The tab bar below the room. It knows which tab is selected; the hub decides what a tab opens.</summary>
[Screen(SubLayerType.PotFooter, LayerType.Back, LayerStyle.Page)]
public sealed class PotMainFooter : AbstractSubLayer
{
    const double HighlightTime = 0.2;

    [FromTemplate] Node skinParent = null!;

    Action<FooterMenuType> onSelect = static _ => { };
    Action<bool> onDeselect = static _ => { };
    IUserNoticeModel? notice;

    /// <summary>The only tab that reacts during a tutorial.</summary>
    FooterMenuType? tutorialTab;

    public FooterMenuType CurrentMenu { get; set; }
    public override bool IgnoreBack => true;

    IReadOnlyList<PotMenuButtonEffect> Tabs => field ??= Node.Below<PotMenuButtonEffect>();

    /// <param name="onDeselect">Closes the open sub-menu; at once if its argument is true.</param>
    public void Setup(IUserNoticeModel notice, Action<FooterMenuType> onSelect, Action<bool> onDeselect)
    {
        this.onSelect = onSelect;
        this.onDeselect = onDeselect;
        this.notice = notice;
        foreach (var tab in Tabs) tab.SubscribeNotice(notice.Exists, notice.AddSubject, notice.RemoveSubject);
    }

    public Task SetupTutorialAsync(FooterMenuType enableType, IUserContentStatus contentStatus, Action<FooterMenuType> onSelect)
    {
        this.onSelect = onSelect;
        tutorialTab = enableType;
        UpdateContent(contentStatus);
        return WaitTransition();
    }

    /// <summary>Greys the tabs of locked features. They still report taps, and their news waits until they open.</summary>
    public void UpdateContent(IUserContentStatus contentStatus)
    {
        Effect(FooterMenuType.Memories)?.ShowLock(isOpen: contentStatus.IsOpenMemories());
        Effect(FooterMenuType.PeloraNote)?.ShowLock(isOpen: contentStatus.IsOpenNote(out _));
        // Without Setup there are no notices, as when only the tutorial's setup has run; the locks
        // are still updated.
        if (notice is null) return;

        foreach (var tab in Tabs) tab.SetBadgeActive(notice.Exists);
    }

    /// <summary>
    /// With Coordinate selected, a tap on Visit closes the old sub-menu at once, moves the
    /// highlight and then opens Visit. A second tap on Coordinate only closes, and leaves
    /// CurrentMenu for the hub to reset.
    /// </summary>
    public void Select(FooterMenuType type)
    {
        if (type == FooterMenuType.Unknown)
        {
            onDeselect(false);
            SelectMenu(type);
        }
        else if (type == CurrentMenu)
        {
            onDeselect(false);
        }
        else
        {
            onDeselect(true);
            // Comes before the callback, so that the hub finds the new tab in CurrentMenu. For
            // MainMenu it changes nothing, so the previous tab stays selected while the hub still
            // hears of the tap.
            SelectMenu(type);
            onSelect(type);
        }
    }

    public void Deselect() => Select(FooterMenuType.Unknown);

    public void SelectActiveMenu() => Select(FooterMenuType.Active);

    /// <summary>Moves the highlight. The main menu never becomes the selected tab.</summary>
    public void SelectMenu(FooterMenuType type)
    {
        if (type == FooterMenuType.MainMenu) return;

        CurrentMenu = type;
        foreach (var tab in Tabs)
        {
            // A tab without this child or its group has no highlight to fade and is passed over.
            if (tab.Node.Find("select_tab")?.Get<Group>() is not { } highlight) continue;

            // Stops a fade that is still running, which would otherwise pull the alpha the other
            // way after quick taps.
            Tween.Kill(highlight);
            highlight.TweenAlpha(tab.Type == type ? 1 : 0, HighlightTime);
        }
    }

    public void SetButtonInteractable(bool active)
    {
        foreach (var tab in Tabs) tab.Button.Interactable = active;
    }

    /// <summary>
    /// Holds until SetButtonInteractable or another call here sets the tabs again.
    /// </summary>
    public void SetFooterButtonOnly(FooterMenuType type)
    {
        foreach (var tab in Tabs) tab.Button.Interactable = tab.Type == type;
    }

    public void SetSkin(Node? template) => template?.Clone(skinParent);

    /// <summary>
    /// Zero when there is no such tab or its node isn't a box.
    /// </summary>
    public Vector3 GetButtonPosition(FooterMenuType type) => (TabOf(type) as Box)?.WorldCenter ?? Vector3.Zero;

    public Node? TabOf(FooterMenuType type) => Effect(type)?.Node;

    protected override Task OnOpen()
    {
        // Checked at each tap, so a tutorial can begin after opening. With Gacha as the tutorial's
        // tab, a tap on Visit compares Gacha with Visit and is dropped; without a tutorial each
        // tab is compared with itself and passes.
        foreach (var tab in Tabs)
            tab.Button.Clicked.Where(_ => (tutorialTab ?? tab.Type) == tab.Type).Subscribe(_ => Select(tab.Type)).AddTo(this);
        return base.OnOpen();
    }

    PotMenuButtonEffect? Effect(FooterMenuType type) => Tabs.FirstOrDefault(tab => tab.Type == type);
}
