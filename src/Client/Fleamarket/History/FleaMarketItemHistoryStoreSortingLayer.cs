namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Proto.EventFleaMarket;

/// <summary>The orders of the favourite stores. Choosing one applies it at once.</summary>
[Screen(SubLayerType.FleaMarketItemHistoryStoreSortingLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class FleaMarketItemHistoryStoreSortingLayer : AbstractFleaMarketSheet
{
    [FromTemplate] FleaMarketItemHistoryStoreOrderItem[] orderItems = [];

    /// <summary>Ends as cancelled if the sheet is closed without a choice.</summary>
    public async Task<FleaMarketStoreOrderParam> ChooseAsync(FleaMarketStoreOrderParam current)
    {
        foreach (var item in orderItems) item.SetToggles(current);
        var order = await orderItems.Select(item => item.Chosen).Merge().FirstAsync(Gone);
        Close();
        return order;
    }
}
