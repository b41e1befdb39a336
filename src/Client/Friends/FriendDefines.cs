/*
 * Static tables and rules that decide, by list type, what the friend screens offer. The sorting
 * sheet in FriendHandler asks the three methods at the end which controls fit the list in the
 * model, and the search type menu takes its choices from SearchTextList. Nothing here loads data
 * or keeps state of a session.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;

/// <summary>The fixed tables of the friend lists.</summary>
public static class FriendDefines
{
    /// <summary>Rows of a page.</summary>
    public const int NumberOfTime = 50;

    /// <summary>
    /// Covers the plain orders only. The orders by tag have no name here and are matched to their
    /// tags in OrderToTag.
    /// </summary>
    public static readonly IReadOnlyDictionary<FriendOrderType, string> SortOrderList = new Dictionary<FriendOrderType, string>
    {
        [FriendOrderType.Login] = "ログイン順",
        [FriendOrderType.FriendDesc] = "フレンド順",
        [FriendOrderType.Name] = "名前順",
        [FriendOrderType.FriendpointDesc] = "フレンドポイント順",
    };

    /// <summary>
    /// Pairs the two enums by offset: n = 0 gives Tag0Asc with Tag0, n = 3 gives Tag0Asc + 3 with
    /// Tag0 + 3, up to Tag24. Both enums must therefore number their tags consecutively and in the
    /// same order; a gap or a swap in one would pair an order with another tag.
    /// </summary>
    public static readonly IReadOnlyDictionary<FriendOrderType, FriendTagID> OrderToTag =
        Enumerable.Range(0, FriendTagID.Tag24 - FriendTagID.Tag0 + 1)
            .ToDictionary(n => FriendOrderType.Tag0Asc + n, n => FriendTagID.Tag0 + n);

    public static readonly FriendFilterHelp[] AllNormalFilterHelp =
        [FriendFilterHelp.AvailableForWatering, FriendFilterHelp.AvailableForHarvest];

    /// <summary>By the number of the <see cref="FriendSearchType"/>.</summary>
    public static readonly IReadOnlyDictionary<int, string> SearchTextList = new Dictionary<int, string>
    {
        [(int)FriendSearchType.Nickname] = "名前でさがす",
        [(int)FriendSearchType.Mycode] = "マイコードでさがす",
    };

    /// <summary>A title follows the nickname, where there is one.</summary>
    public static readonly Dictionary<PopupContentType, (string Title, string Body, string Ok, string Cancel)> PopupTextDict = new()
    {
        [PopupContentType.DeleteFriend] = ("さんと\nフレンドをやめますか？", "", "やめる", "キャンセル"),
        [PopupContentType.Block] = (
            "さんを\n非表示",
            "非表示にした相手からはあなたを見ることができますが\nあなたからは見えなくなります\nフレンド状態は維持されますが、\n"
            + "ギフトなど一部機能に制限がかかります\n\n非表示にした相手は\n設定画面の「プライバシー設定」から確認できます",
            "非表示にする",
            "キャンセル"),
        [PopupContentType.LockDown] = (
            "さんを\nブロック",
            "ブロックするとフレンド状態は解除され、\nあなたのプロフィールやネスタヴァル、ノートなど\nあらゆるコンテンツが見れなくなります\n\n"
            + "ブロックした相手は\n設定画面の「プライバシー設定」から確認できます",
            "ブロックする",
            "キャンセル"),
        [PopupContentType.Report] = (
            "通報する理由の選択",
            "当該ユーザーの情報を送信します\n「利用規約」に反していると思われるユーザーのみ\n通報してください\n\n"
            + "悪戯・嫌がらせ目的での通報が確認できた場合、\n処罰の対象となります",
            "通報する",
            "キャンセル"),
    };

    /// <summary>
    /// Built anew at each read, as are the two below, so a change to one result doesn't reach the
    /// next reader.
    /// </summary>
    public static FriendOrderParam DefaultFriendOrderParam => new() { Type = FriendOrderType.Login };
    public static FriendOrderParam DefaultSendVoziOrderParam => new() { Type = FriendOrderType.FriendpointDesc };
    public static FriendFilterParam NoneFilterParam => new();

    /// <summary>
    /// Independent of TakesKeyword: FriendTagFilter has no filter but still takes a keyword, while
    /// Tree has a filter and no keyword.
    /// </summary>
    public static bool IsFilterDisabled(FriendListType type) => type is FriendListType.FriendSelect or FriendListType.SendVozi
        or FriendListType.ReciveVozi or FriendListType.FriendTagFilter or FriendListType.FriendTagAll or FriendListType.FleaMarket;

    /// <summary>The server narrows other lists of friends by name only.</summary>
    public static bool TakesKeyword(FriendListType type) => type is FriendListType.Friend or FriendListType.FriendSelect
        or FriendListType.FriendTagFilter or FriendListType.FriendTagAll;

    /// <summary>
    /// The sorting sheet gets an empty list of tags for this type.
    /// </summary>
    public static bool IsTagOrderDisabled(FriendListType type) => type == FriendListType.FriendTagFilter;
}
