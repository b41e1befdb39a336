/*
 * Finds the buttons in the template, enables them for normal play or a tutorial, and turns a click
 * into a selection of the button's type. Subclasses decide which buttons a tutorial allows and
 * whether a selection closes the menu.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Settings;

/// <summary>A sub-menu whose buttons stand in its template, each with its <see cref="MainMenuType"/>.</summary>
public abstract class PotMainFixedMenu : PotMainSubMenu<MainMenuType>
{
    protected virtual bool ClosesOnSelect => false;

    IReadOnlyList<MainMenuButtonEffect> Buttons => field ??= Node.Below<MainMenuButtonEffect>(sleeping: true);

    public override void Setup(bool tutorial, IUserNoticeModel? notice, Action<MainMenuType> onSelect, Action? onClose)
    {
        foreach (var button in Buttons) button.Button.Interactable = !tutorial || IsEnabledInTutorial(button.Type);
        SetButtonRects(Buttons.Select(button => button.Node));
        base.Setup(tutorial, notice, onSelect, onClose);
    }

    protected virtual bool IsEnabledInTutorial(MainMenuType type) => true;

    /// <summary>
    /// Throws if the template has no button of this type.
    /// </summary>
    protected Node ButtonOf(MainMenuType type) => Buttons.First(button => button.Type == type).Node;

    protected override Task OnOpen()
    {
        // Subscribed on opening and not in Setup, so a repeated Setup doesn't make one click
        // select twice.
        foreach (var button in Buttons) button.Button.Clicked.Subscribe(_ => OnClick(button.Type)).AddTo(this);
        return base.OnOpen();
    }

    void OnClick(MainMenuType type)
    {
        Select(type);
        if (ClosesOnSelect) Close();
    }
}
