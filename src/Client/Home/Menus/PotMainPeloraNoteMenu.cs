/*
 * Its buttons close it when chosen; the premium button's visibility is left to the caller, through
 * ShowPremiumOpenButton.
 */
namespace Varnel.Ostrel.Home;

/// <summary>Leads to the note board.</summary>
[Screen(SubLayerType.PotMainPeloraNoteMenu, LayerType.Back)]
public sealed class PotMainPeloraNoteMenu : PotMainFixedMenu
{
    protected override bool ClosesOnSelect => true;

    public void ShowPremiumOpenButton(bool isActive) => ButtonOf(MainMenuType.NotePremiumOpen).Active = isActive;
}
