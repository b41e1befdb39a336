/*
 * Leads to random visits, among others, and hides both flea market buttons at each opening, so
 * SetFleaMarketBtn has to come after OnOpen to show them. In the tutorial only the random visit is
 * enabled.
 */
namespace Varnel.Ostrel.Home;

/// <summary>Leads to other players' rooms and stalls.</summary>
[Screen(SubLayerType.PotMainVisitMenu, LayerType.Back)]
public sealed class PotMainVisitMenu : PotMainFixedMenu
{
    public Vector3 RandomButtonPosition => ((Box)ButtonOf(MainMenuType.VisitRandom)).WorldCenter;

    public void SetFleaMarketBtn(bool isActive)
    {
        ButtonOf(MainMenuType.FleaMarketRandom).Active = isActive;
        ButtonOf(MainMenuType.FleaMarketFriend).Active = isActive;
    }

    protected override bool IsEnabledInTutorial(MainMenuType type) => type == MainMenuType.VisitRandom;

    protected override Task OnOpen()
    {
        SetFleaMarketBtn(isActive: false);
        return base.OnOpen();
    }
}
