namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Tutorial;

/// <summary>Leads to the note board.</summary>
[Screen(SubLayerType.PotMainPeloraNoteMenu, LayerType.Back)]
public sealed class PotMainPeloraNoteMenu : PotMainFixedMenu
{
    protected override bool ClosesOnSelect => true;

    public void ShowPremiumOpenButton(bool isActive) => ButtonOf(MainMenuType.NotePremiumOpen).Active = isActive;

    public void ShowLocks(IUserContentStatus content) => ButtonOf(MainMenuType.NoteMyself).Get<MainMenuButtonEffect>()!.ShowLock(content);
}
