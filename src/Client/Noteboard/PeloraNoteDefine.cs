namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>The note board's limits, labels and fixed categories.</summary>
public static class PeloraNoteDefine
{
    /// <summary>Entries in one reply: pages or stamp users, and comments.</summary>
    public const int NumberOfTime = 50, NumberOfTimeComment = 1000;

    /// <summary>Threads whose scroll position is kept.</summary>
    public const int NumberObScrollSave = 30;

    /// <summary>Items on one page or comment, and how many of them a list shows until it is expanded.</summary>
    public const int SetItemMax = 15, DisplayItemMin = 5;

    /// <summary>In seconds.</summary>
    public const int DraftNoteExpired = 604800, DraftCommentExpired = 604800;

    public static readonly IReadOnlyDictionary<PeloraNoteSortType, string> SortTypeLabel = new Dictionary<PeloraNoteSortType, string>
    {
        [PeloraNoteSortType.PageCreateDesc] = "ノートを作った順",
        [PeloraNoteSortType.CommentUpdateDesc] = "新着コメント順",
    };

    public static readonly IReadOnlyDictionary<PeloraNoteRangeType, string> RangeTypeLabel = new Dictionary<PeloraNoteRangeType, string>
    {
        [PeloraNoteRangeType.None] = "なし",
        [PeloraNoteRangeType.Public] = "全体",
        [PeloraNoteRangeType.Friends] = "フレンド",
        [PeloraNoteRangeType.ExcludeFriends] = "フレンド以外",
        [PeloraNoteRangeType.OnlyMe] = "非公開",
    };

    public static readonly IReadOnlyDictionary<PeloraNoteCommentLimitType, string> CommentLimitTypeLabel =
        new Dictionary<PeloraNoteCommentLimitType, string>
        {
            [PeloraNoteCommentLimitType.CommentLimitNone] = "全体",
            [PeloraNoteCommentLimitType.CommentLimitOnlyMe] = "わたしだけ",
        };

    /// <summary>The choices of a page's visibility, in the order shown.</summary>
    public static readonly OrderedDictionary<int, string> CreateRangeDictionary = Choices(
        RangeTypeLabel,
        PeloraNoteRangeType.Public, PeloraNoteRangeType.Friends, PeloraNoteRangeType.ExcludeFriends, PeloraNoteRangeType.OnlyMe);

    /// <summary>The choices until <see cref="IsReleasedNewRange"/>.</summary>
    public static readonly OrderedDictionary<int, string> CreateRangeDictionaryDeprecated =
        Choices(RangeTypeLabel, PeloraNoteRangeType.Public, PeloraNoteRangeType.Friends, PeloraNoteRangeType.OnlyMe);

    public static readonly OrderedDictionary<int, string> CreateCommentLimitDictionary =
        Choices(CommentLimitTypeLabel, PeloraNoteCommentLimitType.CommentLimitNone, PeloraNoteCommentLimitType.CommentLimitOnlyMe);

    public static readonly IReadOnlyDictionary<PeloraNoteFilterType, string> FilterTypeString = new Dictionary<PeloraNoteFilterType, string>
    {
        [PeloraNoteFilterType.All] = "みんなのノートを表示",
        [PeloraNoteFilterType.Friend] = "フレンドのノートだけを表示",
        [PeloraNoteFilterType.Watching] = "クリップしているノートだけを表示",
    };

    /// <summary>The choices of the feed's range menu.</summary>
    public static readonly OrderedDictionary<int, string> FilterTypeDictionary =
        Choices(FilterTypeString, PeloraNoteFilterType.All, PeloraNoteFilterType.Friend, PeloraNoteFilterType.Watching);

    public static readonly IReadOnlyDictionary<PeloraNoteFilterType, string> FilterTypeLabel = new Dictionary<PeloraNoteFilterType, string>
    {
        [PeloraNoteFilterType.All] = "表示範囲 - みんな",
        [PeloraNoteFilterType.Friend] = "表示範囲 - フレンド",
        [PeloraNoteFilterType.Watching] = "表示範囲 - クリップ",
    };

    public static readonly CategoryInfo DefaultSearchCategory = new() { CategoryId = -1, CategoryName = "全てのカテゴリ" };
    public static readonly CategoryInfo WaterCategory = new() { CategoryId = 1, CategoryName = "水やりお願い" };
    public static readonly CategoryInfo FruitCategory = new() { CategoryId = 2, CategoryName = "木の実どうぞ" };
    public static readonly CategoryInfo FleaMarketCategory = new() { CategoryId = 25, CategoryName = "ビヴァルズマルシェ" };

    /// <summary>The stamps that the picker offers.</summary>
    public static readonly IReadOnlyList<ReactionType> ReactionTypes =
        [ReactionType.MusicalNote, ReactionType.Star, ReactionType.Clover, ReactionType.Fruits2, ReactionType.Good, ReactionType.Love2];

    public static string AttentionUrl => ExternalUrl.GetURL(ExternalUrlPage.NoteRules);

    /// <summary>From when pages may exclude friends and limit their comments. The setting master gives it.</summary>
    public static DateTime ReleasedNewRangeTime { get; set; }

    public static bool IsReleasedNewRange => TimeUtility.CurrentUtc >= ReleasedNewRangeTime;

    static OrderedDictionary<int, string> Choices<TKey>(IReadOnlyDictionary<TKey, string> labels, params TKey[] keys) where TKey : Enum =>
        new(keys.Select(key => KeyValuePair.Create(Convert.ToInt32(key), labels[key])));
}
