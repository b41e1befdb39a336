/*
 * Adds to the fixed menu a choice of which of two buttons a tutorial leaves enabled, and gives the
 * positions of both for pointing at them.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Settings;

/// <summary>Leads to dress-up and to the layout editor.</summary>
[Screen(SubLayerType.PotMainCoordinateMenu, LayerType.Back)]
public sealed class PotMainCoordinateMenu : PotMainFixedMenu
{
    bool isDressupTutorial;

    public Vector3 DressupButtonPosition => ButtonOf(MainMenuType.Dressup).WorldPosition;
    public Vector3 PotlayoutButtonPosition => ButtonOf(MainMenuType.Potlayout).WorldPosition;

    public void Setup(bool tutorial, bool isDressupTutorial, IUserNoticeModel? notice, Action<MainMenuType> onSelect, Action? onClose)
    {
        // Has to be stored first, because the Setup below asks IsEnabledInTutorial, which reads
        // it.
        this.isDressupTutorial = isDressupTutorial;
        Setup(tutorial, notice, onSelect, onClose);
    }

    protected override bool IsEnabledInTutorial(MainMenuType type) =>
        type == (isDressupTutorial ? MainMenuType.Dressup : MainMenuType.Potlayout);
}
