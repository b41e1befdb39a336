namespace Varnel.Ostrel.Server.World;

using System.Text.Json.Serialization;
using Varnel.Ostrel.Proto;

/// <summary>Where goods come from or go to, as the item history shows it.</summary>
public sealed record Source(
    string Title,
    ItemHistoryGetFilterType Gained = ItemHistoryGetFilterType.GetOther,
    ItemHistoryUseFilterType Used = ItemHistoryUseFilterType.UseOther)
{
    public static readonly Source
        Start = new("はじめてのプレゼント"),
        Gacha = new("ガチャ", ItemHistoryGetFilterType.GetGacha),
        Shop = new("ショップ", ItemHistoryGetFilterType.GetShop),
        LoginBonus = new("ログインボーナス", ItemHistoryGetFilterType.GetLoginBonus),
        Care = new("お世話", ItemHistoryGetFilterType.GetCare),
        Watering = new("水やり"),
        Harvest = new("収穫", ItemHistoryGetFilterType.GetHarvest),
        LevelUp = new("レベルアップ"),
        Gift = new("ギフト", ItemHistoryGetFilterType.GetGift, ItemHistoryUseFilterType.UseGift) { LeavesUsed = true },
        Returned = new("ギフト", ItemHistoryGetFilterType.GetGift) { IsNews = false },
        Recycle = new("リサイクル") { LeavesUsed = true },
        Badge = new("バッジ", Used: ItemHistoryUseFilterType.UseBadge),
        Sharing = new("おすそわけ", ItemHistoryGetFilterType.GetSharingFruit, ItemHistoryUseFilterType.UseSharingFruit),
        Expired = new("期限切れ"),
        Other = new("その他");

    /// <summary>The second line of the history's row.</summary>
    public string Detail { get; init; } = "";

    /// <summary>The other player, when there is one.</summary>
    public long Partner { get; init; }

    /// <summary>Whether a gain makes the item the newest of the bag.</summary>
    [JsonIgnore] public bool IsNews { get; init; } = true;

    /// <summary>Whether one copy, all copies worn or placed and whatever the player has locked have to stay.</summary>
    [JsonIgnore] public bool LeavesUsed { get; init; }
}
