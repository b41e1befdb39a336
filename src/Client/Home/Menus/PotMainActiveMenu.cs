namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Settings;

/// <summary>The strip of banners that the server lists.</summary>
[Screen(SubLayerType.PotMainActiveMenu, LayerType.Back)]
public sealed class PotMainActiveMenu : PotMainSubMenu<ActiveMenuList>
{
    const string VisitScheme = "jump/Pot/visit_random";

    [FromTemplate] PotActiveButton mainTemplate = null!;
    [FromTemplate] PotNextOpening nextTemplate = null!;
    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] Box buttonGroup = null!;

    /// <summary>The first banner.</summary>
    public Box? FocusButton { get; private set; }

    public Vector3 FocusButtonPosition => FocusButton?.WorldPosition ?? Vector3.Zero;

    /// <summary>Shows the banners that haven't ended.</summary>
    /// <param name="next">What a new level will open. It takes the place of the banners that are locked until then.</param>
    public void Setup(
        IEnumerable<ActiveMenuList> banners, (int Level, string Features)? next, bool tutorial,
        IUserNoticeModel? notice, Action<ActiveMenuList> onSelect, Action? onClose)
    {
        buttonGroup.RemoveChildren();

        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        List<Node> buttons = next is var (level, features) ? [CreateNext(level, features)] : [];
        buttons.AddRange(banners.Where(banner => banner.EndDate == 0 || banner.EndDate >= now)
            .Where(banner => next == null || banner.LevelLabel == "").Select(CreateButton));
        FocusButton = (Box?)buttons.FirstOrDefault();
        SetButtonRects(buttons);
        Setup(tutorial, notice, onSelect, onClose);
        AdjustLayoutAsync().Forget(Gone);
    }

    /// <summary>Shows one banner without its time, for a guide to point at.</summary>
    public void SetupForTutorial(ActiveMenuList banner, Action onSelectGacha) =>
        Setup([new ActiveMenuList(banner) { EndDate = 0 }], next: null, tutorial: true, notice: null, _ => onSelectGacha(), onClose: null);

    Node CreateButton(ActiveMenuList banner)
    {
        var view = mainTemplate.Spawn(buttonGroup);
        view.Setup(banner);
        return Follow(view.Button, banner);
    }

    Node CreateNext(int level, string features)
    {
        var view = nextTemplate.Spawn(buttonGroup);
        view.Setup(level, features);
        return Follow(view.Button, new ActiveMenuList { ButtonSchemeParam = VisitScheme });
    }

    Node Follow(Q7Button button, ActiveMenuList banner)
    {
        button.Clicked.Subscribe(_ =>
        {
            Select(banner);
            Close();
        }).AddTo(button);
        return button.Node;
    }

    async Task AdjustLayoutAsync()
    {
        await Wait.Frames(2, Gone);
        scrollRect.Enabled = buttonGroup.Rect.Width > scrollRect.Box.Rect.Width;
    }
}
