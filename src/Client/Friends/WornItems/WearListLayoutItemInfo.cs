namespace Varnel.Ostrel.Friends;

/// <summary>The items of one avatar or, without a portrait, of the room.</summary>
public sealed record WearListLayoutItemInfo(string? ThumbUrl, string UserName, IReadOnlyList<WearListItemData> Items);
