/*
 * Gathers the taps of two kinds of buttons into one callback: the five fixed ones of the template,
 * and those with a MainMenuButtonEffect below contentRoot. OnOpen subscribes to them all, and
 * Setup supplies the callback and ties the effects to the user's notices. What a choice leads to
 * is left to the callback.
 */
namespace Varnel.Ostrel;

using Varnel.Ostrel.Settings;

/// <summary>The menu over the room. It only reports what is chosen.</summary>
[Screen(SubLayerType.MainMenu, LayerType.Back, LayerStyle.Sheet)]
public sealed class MainMenuLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button informationButton = null!;
    [FromTemplate] Q7Button howToButton = null!;
    [FromTemplate] Q7Button settingButton = null!;
    [FromTemplate] Q7Button refreshButton = null!;
    [FromTemplate] Q7Button returnTitleButton = null!;
    [FromTemplate] Node contentRoot = null!;

    /// <summary>Where an event's decoration goes.</summary>
    [FromTemplate] Node skinParent = null!;

    /// <summary>
    /// Does nothing until Setup replaces it, so an early tap is harmless.
    /// </summary>
    Action<MainMenuType, bool> buttonAction = static (_, _) => { };

    /// <summary>
    /// Searched for at the first use and then kept, so effects that are added below contentRoot
    /// later are not included.
    /// </summary>
    IReadOnlyList<MainMenuButtonEffect> ButtonEffects => field ??= contentRoot.Below<MainMenuButtonEffect>();

    /// <param name="buttonAction">Hears what is chosen, and whether the finger was held on it.</param>
    public void Setup(IUserNoticeModel notice, Action<MainMenuType, bool> buttonAction)
    {
        this.buttonAction = buttonAction;
        foreach (var effect in ButtonEffects) effect.SubscribeNotice(notice.Exists, notice.AddSubject, notice.RemoveSubject);
    }

    /// <summary>
    /// The skin is copied, and the node passed in isn't moved. Null adds nothing, while each
    /// further call adds one more copy.
    /// </summary>
    public void SetSkin(Node? skin) => skin?.Clone(skinParent);

    protected override Task OnOpen()
    {
        Bind(informationButton, MainMenuType.Information);
        Bind(howToButton, MainMenuType.HowToPlay);
        Bind(settingButton, MainMenuType.Setting);
        Bind(refreshButton, MainMenuType.Refresh);
        Bind(returnTitleButton, MainMenuType.Title);
        // Effects of type Unknown get their notices in Setup but report no taps.
        foreach (var effect in ButtonEffects.Where(effect => effect.Type != MainMenuType.Unknown))
        {
            effect.Button.Clicked.Subscribe(_ => buttonAction(effect.Type, false)).AddTo(this);
            // Only the catalog also reacts to being held, which it reports as true in the second
            // argument.
            if (effect.Type == MainMenuType.Catalog)
                effect.Button.Held.Subscribe(_ => buttonAction(MainMenuType.Catalog, true)).AddTo(this);
        }
        return base.OnOpen();
    }

    /// <summary>
    /// The lambda reads the field when tapped, not when bound, so a callback set after OnOpen is
    /// still the one that is called.
    /// </summary>
    void Bind(Q7Button button, MainMenuType type) => button.Clicked.Subscribe(_ => buttonAction(type, false)).AddTo(this);
}
