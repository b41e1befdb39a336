namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>The last look at what is about to be recycled, with the totals and the button that does it.</summary>
[Screen(SubLayerType.RecycleLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class RecycleLayer : HeaderPage
{
    [FromTemplate] Label amountLabel = null!;
    [FromTemplate] Label zoridoLabel = null!;
    [FromTemplate] Node warningRareItem = null!;
    [FromTemplate] Node empty = null!;
    [FromTemplate] Q7Button recycleButton = null!;

    readonly Signal<Unit> backPressed = new();

    [FromTemplate] public RecycleLayout ListLayout { get; private set; } = null!;

    public Observable<Unit> RecycleClicked => recycleButton.Clicked;

    /// <summary>The back key or the back button. The screen doesn't close by itself.</summary>
    public Observable<Unit> BackPressed => backPressed;

    public void Setup(Observable<int> totalCount, Observable<int> totalZorido)
    {
        totalCount.Select(count => $"{count}点").SubscribeToText(amountLabel).AddTo(this);
        totalZorido.Select(amount => $"{amount}ziv").SubscribeToText(zoridoLabel).AddTo(this);
    }

    public void UpdateList(IReadOnlyList<RecycleItemData> rows)
    {
        ListLayout.UpdateSource(rows);
        warningRareItem.Active = rows.Any(row => row.Master.Rarity is ItemRarity.Rare or ItemRarity.SuperRare);
        empty.Active = rows.Count == 0;
        recycleButton.Interactable = rows.Count > 0;
    }

    protected override void OnBack(BackReason reason)
    {
        if (IsStill) backPressed.Raise(Unit.Default);
    }
}
