namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>What one list of pages asks the server for.</summary>
public sealed class PeloraNoteFilterData
{
    /// <summary>Whose note is read; empty in a feed.</summary>
    public string MyCode { get; init; } = "";

    /// <summary>Only a feed has one.</summary>
    public ReactiveProperty<PeloraNoteFilterType?> FilterType { get; } = new();

    public ReactiveProperty<PeloraNoteSortType> SortType { get; } = new(PeloraNoteSortType.CommentUpdateDesc);
    public ReactiveProperty<CategoryInfo?> Category { get; } = new();
    public ReactiveProperty<string> SearchKeyword { get; } = new("");
    public ReactiveProperty<ClientItemMst?> SearchItemMaster { get; } = new();
    public ReactiveProperty<PeloraNoteExchangeItemType> ExchangeItemType { get; } = new();
}
