namespace Varnel.Ostrel.Catalog;

/// <summary>All items that the player has looked at lately.</summary>
[Screen(SubLayerType.CatalogRecentItemLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class CatalogRecentItemLayer : AbstractSubLayer
{
    [FromTemplate] CatalogListLayout listLayout = null!;

    Action? onClose;

    public void Setup(int count, CatalogCellActions actions, Action onClose)
    {
        this.onClose = onClose;
        listLayout.Setup(count, CatalogListType.RECENT, actions);
    }

    /// <summary>Marks anew what the player owns. The list stays where it is.</summary>
    public void UpdateMarks() => listLayout.UpdateListElement();

    protected override Task OnClose(bool force)
    {
        onClose?.Invoke();
        return base.OnClose(force);
    }
}
