namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto;

/// <summary>
/// A picked item, and for which side of an exchange. Whether it was picked on this screen makes no difference between two.
/// </summary>
public sealed record SelectItemData(
    string ItemId, PeloraNoteExchangeItemType ExchangeItemType = PeloraNoteExchangeItemType.All, bool IsChanged = false)
{
    public bool Equals(SelectItemData? other) => other != null && (ItemId, ExchangeItemType) == (other.ItemId, other.ExchangeItemType);

    public override int GetHashCode() => HashCode.Combine(ItemId, ExchangeItemType);
}
