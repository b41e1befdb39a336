namespace Varnel.Ostrel.Stores;

/// <summary>The shop's part of an item's detail. At most one variant is set.</summary>
/// <param name="BuyLimit">Below 1 there is none.</param>
/// <param name="StoreStock">−1 is unlimited.</param>
public sealed record StoreItemDetail(int Price, Sprite? CurrencySprite, int BuyCount, int BuyLimit, int StoreStock)
{
    public VoziCartStoreItemDetailInfo? VoziCart { get; init; }
    public VoziSingleStoreItemDetailInfo? VoziSingle { get; init; }
    public ZoridoStoreItemDetailInfo? Zorido { get; init; }
    public CampEventItemDetailInfo? Camp { get; init; }

    public bool IsVoziCart => VoziCart is not null;
    public bool IsVoziSingle => VoziSingle is not null;
    public bool IsZorido => Zorido is not null;
    public bool IsCampEvent => Camp is not null;
    public bool IsValid => IsVoziCart || IsVoziSingle || IsZorido || IsCampEvent;

    public bool IsLimited => BuyLimit >= 1;
    public bool IsLimitReached => IsLimited && BuyCount >= BuyLimit;
    public bool IsInStock => StoreStock is > 0 or -1;
    public bool IsBuyRemain => IsInStock && !IsLimitReached;
}
