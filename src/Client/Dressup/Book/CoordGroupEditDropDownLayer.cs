/*
 * Offers two buttons, each of which runs its callback from Setup and then closes the menu.
 * CoordGroupEditor passes callbacks that open the next layer.
 */
namespace Varnel.Ostrel.Dressup;

/// <summary>Offers to rename a group of outfits or rooms, or to choose its members.</summary>
[Screen(SubLayerType.CoordGroupEdit, LayerType.Middle, LayerStyle.Sheet)]
public sealed class CoordGroupEditDropDownLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button nameEditButton = null!, coordGroupEditButton = null!;

    Action? onSelectName, onSelectCoordGroup;

    /// <summary>
    /// The subscriptions read these fields only at a tap, so Setup can follow OnCreate. A null
    /// callback leaves a button that just closes.
    /// </summary>
    public void Setup(Action? onSelectName, Action? onSelectCoordGroup)
    {
        this.onSelectName = onSelectName;
        this.onSelectCoordGroup = onSelectCoordGroup;
    }

    protected override void OnCreate()
    {
        nameEditButton.Clicked.Subscribe(_ => onSelectName?.Invoke()).AddTo(this);
        coordGroupEditButton.Clicked.Subscribe(_ => onSelectCoordGroup?.Invoke()).AddTo(this);
        Observable.Merge(nameEditButton.Clicked, coordGroupEditButton.Clicked).Subscribe(_ => Close()).AddTo(this);
    }
}
