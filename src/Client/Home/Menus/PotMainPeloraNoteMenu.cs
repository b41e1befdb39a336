namespace Varnel.Ostrel.Home;

/// <summary>Leads to the note board.</summary>
[Screen(SubLayerType.PotMainPeloraNoteMenu, LayerType.Back)]
public sealed class PotMainPeloraNoteMenu : PotMainFixedMenu
{
    [FromTemplate] Color lockedTextColor;
    [FromTemplate] Material grayscaleMaterial = null!;

    protected override bool ClosesOnSelect => true;

    public void ShowPremiumOpenButton(bool isActive) => ButtonOf(MainMenuType.NotePremiumOpen).Active = isActive;

    /// <summary>Greys the way to the player's own note. Tapped, it still tells how it opens.</summary>
    public void ShowMyNoteLocked()
    {
        var entry = ButtonOf(MainMenuType.NoteMyself);
        entry.Find("picture/icon")!.Get<Image>()!.Material = grayscaleMaterial;
        entry.Find("text")!.Get<Label>()!.Color = lockedTextColor;
    }
}
