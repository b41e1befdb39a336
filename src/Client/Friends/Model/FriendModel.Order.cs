/*
 * Holds the order, filter and search of the current list and moves order and filter to and from
 * storage. UpdateCurrentOrder and UpdateCurrentFilter read what is kept for a list type into the
 * properties; UpdateOrder and UpdateFilter write under the key of CurrentListType. An unsaved
 * filter of the friend list goes to temporaryData instead, and is preferred when reading.
 */
namespace Varnel.Ostrel.Friends;

using Google.Protobuf;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;

// Order, filter and search, and where they are kept. One with all defaults is stored as no bytes, which isn't the same as absent.
partial class FriendModel
{
    /// <summary>
    /// Friend and FriendSelect share a key, so an order chosen in one holds in the other. For a
    /// type without a key, such as Visitor, nothing is read or stored and OrderParam keeps its
    /// value.
    /// </summary>
    static readonly Dictionary<FriendListType, LocalSaveKey> OrderKeys = new()
    {
        [FriendListType.Friend] = LocalSaveKey.FriendOrderParam,
        [FriendListType.FriendSelect] = LocalSaveKey.FriendOrderParam,
        [FriendListType.SendVozi] = LocalSaveKey.VoziYellOrderParam,
        [FriendListType.FriendTagFilter] = LocalSaveKey.FriendTagOrderParam,
        [FriendListType.FriendTagAll] = LocalSaveKey.FriendTagOrderAllParam,
        [FriendListType.FleaMarket] = LocalSaveKey.FleaMarketOrderParam,
    };

    static readonly Dictionary<FriendListType, LocalSaveKey> FilterKeys = new()
    {
        [FriendListType.Friend] = LocalSaveKey.FriendFilterParam,
        [FriendListType.Tree] = LocalSaveKey.FriendTreeFilterParam,
    };

    public string SearchText { get; set; } = "";

    /// <summary>The tag that the two tag lists are about.</summary>
    public FriendTagID FilterTag { get; set; }

    public Property<FriendSearchType> SearchType { get; } = new(FriendSearchType.Nickname);
    /// <summary>
    /// The enum's number is the index, so the texts must stand in the order of FriendSearchType.
    /// </summary>
    public Observable<string> SearchTypeTitle => SearchType.Select(type => FriendDefines.SearchTextList[(int)type]);

    /// <summary>Each new value is stored as the order of the current list.</summary>
    public Property<FriendOrderParam> OrderParam { get; } = new(FriendDefines.DefaultFriendOrderParam);

    public Property<FriendFilterParam> FilterParam { get; } = new(FriendDefines.NoneFilterParam);
    public bool IsFilterSaved { get; private set; }
    /// <summary>
    /// Protobuf messages compare by content, so a parsed filter equal to NoneFilterParam also
    /// counts as no filter.
    /// </summary>
    public bool IsFiltering => !FilterParam.Value.Equals(FriendDefines.NoneFilterParam);

    bool IsTagList => CurrentListType is FriendListType.FriendTagFilter or FriendListType.FriendTagAll;

    public FriendFilterParam GetCurrentFilterStatus() => SessionFilterOf(CurrentListType) ?? FilterParam.Value;

    /// <summary>
    /// Applies a filter. One that isn't saved lasts for the session on the friend list, elsewhere until the list changes.
    /// </summary>
    public void UpdateFilter(FriendFilterParam filter, bool save)
    {
        FilterParam.Value = filter;
        IsFilterSaved = save;
        if (!FilterKeys.TryGetValue(CurrentListType, out var key)) return;
        if (save) localData.SetValue(key, filter.ToByteArray());
        else localData.DeleteKey(key);

        if (CurrentListType != FriendListType.Friend) return;
        // SessionFilterOf comes before the stored filter, so a session copy left here would hide
        // the one just saved.
        if (save) ResetFilterTemporaryCache();
        else temporaryData.Add(TemporaryKey.FriendFilterParam, filter.ToByteArray());
    }

    public void ResetFilter()
    {
        // Clears the values in memory only. What is stored or kept for the session returns with
        // the next UpdateCurrentFilter.
        FilterParam.Value = FriendDefines.NoneFilterParam;
        IsFilterSaved = false;
    }

    public void ResetFilterTemporaryCache() => temporaryData.Remove(TemporaryKey.FriendFilterParam);

    void UpdateCurrentOrder(FriendListType type)
    {
        if (!OrderKeys.TryGetValue(type, out var key)) return;
        var standard = type == FriendListType.SendVozi ? FriendDefines.DefaultSendVoziOrderParam : FriendDefines.DefaultFriendOrderParam;
        // The default goes through bytes as well, so OrderParam receives a message of its own and
        // not the shared default.
        OrderParam.OnNext(FriendOrderParam.Parser.ParseFrom(localData.GetValue(key, standard.ToByteArray())));
    }

    void UpdateOrder(FriendOrderParam order)
    {
        if (OrderKeys.TryGetValue(CurrentListType, out var key)) localData.SetValue(key, order.ToByteArray());
    }

    void UpdateCurrentFilter(FriendListType type)
    {
        var saved = FilterKeys.TryGetValue(type, out var key) ? Parse(localData.GetValue<byte[]>(key, null)) : null;
        // The session's filter wins over the stored one, and that over none. Only null falls
        // through: a session filter of zero bytes parses to a message and still wins.
        FilterParam.Value = SessionFilterOf(type) ?? saved ?? FriendDefines.NoneFilterParam;
        IsFilterSaved = saved != null;
    }

    FriendFilterParam? SessionFilterOf(FriendListType type) =>
        type == FriendListType.Friend ? Parse(temporaryData.Get<byte[]>(TemporaryKey.FriendFilterParam)) : null;

    static FriendFilterParam? Parse(byte[]? bytes) => bytes == null ? null : FriendFilterParam.Parser.ParseFrom(bytes);
}
