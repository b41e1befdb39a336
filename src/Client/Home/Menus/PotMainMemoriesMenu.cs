namespace Varnel.Ostrel.Home;

/// <summary>Leads to the day's photos and the albums.</summary>
[Screen(SubLayerType.PotMainMemoriesMenu, LayerType.Back)]
public sealed class PotMainMemoriesMenu : PotMainFixedMenu
{
    protected override bool ClosesOnSelect => true;

    protected override bool IsEnabledInTutorial(MainMenuType type) => type != MainMenuType.MemoriesStories;
}
