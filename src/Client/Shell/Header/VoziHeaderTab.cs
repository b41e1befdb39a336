namespace Varnel.Ostrel;

/// <summary>The currency that is bought, with the way to buy it.</summary>
public sealed class VoziHeaderTab : CurrencyHeaderTab
{
    [FromTemplate] Q7Button buyButton = null!;

    Action<HeaderTabType> currentAction = static _ => { };
    bool isTutorial;

    public void UpdateButtonAction(Action<HeaderTabType> action) => currentAction = action;

    public void EnableButton(bool enable) => buyButton.Interactable = enable && !isTutorial;

    public void ShowButton(bool show)
    {
        buyButton.Node.Active = show;
        label.Box.OffsetMax = label.Box.OffsetMax with { X = show ? -64 : -18 };  // the number takes the button's place
    }

    /// <summary>Nothing can be bought during the tutorial.</summary>
    public void SetTutorialMode(bool tutorial)
    {
        isTutorial = tutorial;
        EnableButton(buyButton.Interactable);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        buyButton.Clicked.Subscribe(_ => currentAction(HeaderTabType.Vozi)).AddTo(this);
    }
}
