namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A listed gift with its item.</summary>
public sealed record GiftboxData(GiftboxItem Info, ClientItemMst? ItemMst)
{
    /// <summary>Whether its row shows the whole message.</summary>
    public bool IsExpanded { get; set; }
}
