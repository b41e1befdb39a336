/*
 * Loads the rows of each kind of list. LoadPageAsync picks a loader by CurrentListType; the loader
 * asks the server through FetchAsync, notes in nextOffset where to go on, and adds to the shared
 * rows. A reply that arrives after loads has changed ends in an OperationCanceledException, before
 * the loader touches the rows. Both invitation lists are kept after their first fetch and shown
 * again without a call until ClearInvitation.
 */
namespace Varnel.Ostrel.Friends;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Proto.VoziYell;

// What each kind of list asks the server for. A loader answers false when its call has failed.
partial class FriendModel
{
    readonly Signal<(int Completed, int Pending)> inviteesCounted = new();
    /// <summary>
    /// Null means not fetched yet; an empty list means fetched with nobody in it, and isn't asked
    /// for again.
    /// </summary>
    List<LayoutData>? invitees, inviters;
    string[]? targetItemIds;
    /// <summary>
    /// When the visitors were opened the time before. It is kept here because the stored time is
    /// overwritten as soon as the first page arrives, while later pages still need the old one for
    /// their badges.
    /// </summary>
    long lastVisitLoadTime;

    public Observable<(int Completed, int Pending)> UpdateInviteesNumObservable => inviteesCounted;

    /// <summary>What accepting an invitation brings.</summary>
    public IReadOnlyList<Reward> ReceiveInvitationRewards { get; private set; } = [];

    /// <summary>Until when invitations can be answered.</summary>
    public long ReceiveLimit { get; private set; }

    /// <summary>Loads the friends who grow one of the trees.</summary>
    public Task<int> LoadListAsync(string[] treeIds)
    {
        // Remembered because LoadTreeFriendsAsync reads the trees from here, not from an argument.
        targetItemIds = treeIds;
        return LoadListAsync(FriendListType.Tree);
    }

    public string? GetTreeId() => targetItemIds?.FirstOrDefault();

    public string? GetTreeName() => GetTreeId() is { } id ? itemMaster.GetOrDefault(id)?.Name : null;

    /// <summary>The next list of invitations is fetched anew.</summary>
    public void ClearInvitation()
    {
        invitees = inviters = null;
        ReceiveInvitationRewards = [];
        ReceiveLimit = 0;
    }

    /// <summary>
    /// A type without a loader counts as loaded with no rows, not as failed.
    /// </summary>
    Task<bool> LoadPageAsync(ListParam page) => CurrentListType switch
    {
        FriendListType.Friend or FriendListType.FriendSelect or FriendListType.FriendTagFilter or FriendListType.FriendTagAll =>
            LoadFriendsAsync(to => new Friend.FriendClient(to).GetFriendListAsync(Ordered(page, FilterToSend()))),
        FriendListType.Applying => LoadFriendsAsync(to => new Friend.FriendClient(to).GetApplyingListAsync(new() { ListParam = page })),
        FriendListType.Accepting => LoadFriendsAsync(to => new Friend.FriendClient(to).GetAcceptingListAsync(new() { ListParam = page })),
        FriendListType.FleaMarket =>
            LoadFriendsAsync(to => new EventFleaMarket.EventFleaMarketClient(to).GetOpenFriendShopListAsync(Ordered(page, filter: null))),
        FriendListType.Search or FriendListType.ProfileSearch => LoadSearchAsync(page),
        FriendListType.Blocking => LoadBlockedAsync(to => new Proto.Block.Block.BlockClient(to).GetBlockListAsync(page)),
        FriendListType.LockDown => LoadBlockedAsync(to => new Proto.Block.LockDown.LockDownClient(to).GetLockDownListAsync(page)),
        FriendListType.Visitor => LoadVisitorsAsync(page),
        FriendListType.SendVozi => LoadYellsToSendAsync(page),
        FriendListType.ReciveVozi => LoadReceivedYellsAsync(page),
        FriendListType.CompleteInvite or FriendListType.Inviting => LoadInviteesAsync(),
        FriendListType.Inviter => LoadInvitersAsync(),
        FriendListType.Tree => LoadTreeFriendsAsync(),
        _ => Task.FromResult(true),
    };

    /// <summary>Tabs share their calls and may change quickly, so none is dropped as a second tap.</summary>
    async Task<TReply?> FetchAsync<TReply>(Func<CallInvoker, AsyncUnaryCall<TReply>> call) where TReply : class
    {
        // If loads goes from 4 to 5 during the call, the reply belongs to a list that has been
        // left, and its rows would mix with the new ones. The exception keeps this apart from a
        // failed call, which gives null.
        var load = loads;
        var reply = await network.TryCallAsync(call, repeatable: true);
        return load == loads ? reply : throw new OperationCanceledException();
    }

    /// <summary>
    /// The search type is fixed, so the choice made in SearchType doesn't reach these lists. A null
    /// filter leaves the field unset.
    /// </summary>
    FriendListParam Ordered(ListParam page, FriendFilterParam? filter) => new()
    {
        ListParam = page,
        OrderParam = OrderParam.Value,
        FilterParam = filter,
        SearchText = SearchText,
        SearchType = FriendSearchType.Nickname,
    };

    FriendFilterParam FilterToSend()
    {
        // Cloned because the tags are changed below, which would otherwise alter the filter held
        // in FilterParam. With tag A in the filter and B as FilterTag, FriendTagFilter sends only
        // B and FriendTagAll sends no tag.
        var filter = GetCurrentFilterStatus().Clone();
        if (IsTagList) filter.TagIdList.Clear();
        if (CurrentListType == FriendListType.FriendTagFilter) filter.TagIdList.Add(FilterTag);
        return filter;
    }

    /// <summary>
    /// Entries without user info are dropped first, as the tag comparison reads from it. On the tag
    /// lists the last argument marks the friends who bear FilterTag.
    /// </summary>
    void AppendFriends(IEnumerable<FriendInfo> infos) => Append(infos.Where(info => info.UserInfo != null).Select(info =>
        new LayoutData(info, itemMaster.GetOrDefault(info.TreeItemId)?.Name, IsTagList && info.UserInfo.FriendTagId == FilterTag)));

    async Task<bool> LoadFriendsAsync(Func<CallInvoker, AsyncUnaryCall<ListReply>> call)
    {
        if (await FetchAsync(call) is not { } reply) return false;
        nextOffset = reply.NextOffset;
        // With 12 matches among 80 friends and room for 200, a filtered list passes on 12 and 80,
        // an unfiltered one 80 and 200.
        if (IsFiltering) SetCounters(reply.FilteredFriendNum, reply.FriendNum);
        else SetCounters(reply.FriendNum, reply.FriendMax);
        // Only an empty profile search gets this header, once, ahead of its first row.
        // FriendListLayout shows its profile hint when that list's first row is a header.
        if (CurrentListType == FriendListType.ProfileSearch && SearchText == "" && rows.Count == 0)
            rows.Add(new(LayoutType.Header, "おすすめ", visitTime: 0));
        AppendFriends(reply.FriendInfos);
        return true;
    }

    async Task<bool> LoadSearchAsync(ListParam page)
    {
        var byProfile = CurrentListType == FriendListType.ProfileSearch;
        // Without a text, only the first page of a profile search is worth a call, for it brings
        // the recommendations. Everything else ends here as loaded, with no next page.
        if (SearchText == "" && (page.Offset != 0 || !byProfile))
        {
            nextOffset = -1;
            return true;
        }

        var request = new FriendListParam
        {
            ListParam = page,
            OrderParam = new() { Type = FriendOrderType.FriendpointDesc },
            FilterParam = new() { TagIdList = { FriendTagID.TagAll } },
            SearchText = SearchText,
            SearchType = byProfile ? FriendSearchType.Profile : SearchType.Value,
        };
        return await LoadFriendsAsync(to => new Friend.FriendClient(to).GetUserListAsync(request));
    }

    async Task<bool> LoadBlockedAsync(Func<CallInvoker, AsyncUnaryCall<Proto.Block.ListReply>> call)
    {
        if (await FetchAsync(call) is not { } reply) return false;
        nextOffset = reply.NextOffset;
        SetCounters(reply.BlockNum, 0);
        // Blocking and lock-down lists both bring this state, so loading either refreshes what the
        // toggle shows.
        IsAutoLockDown = reply.AutoLockDown;
        Append(reply.BlockUserInfos.Select(info => new LayoutData(info)));
        return true;
    }

    async Task<bool> LoadYellsToSendAsync(ListParam page)
    {
        var request = Ordered(page, filter: null);
        // Ordered has set a search by nickname, which is taken back when there is no text.
        if (SearchText == "") request.SearchType = FriendSearchType.None;
        if (await FetchAsync(to => new VoziYell.VoziYellClient(to).GetSendVoziListV2Async(request)) is not { } reply) return false;
        // A protobuf message field that wasn't sent is null, so an empty status is passed on
        // instead.
        yellModel.UpdateSendStatus(reply.SendStatus ?? new());
        nextOffset = reply.NextOffset;
        Append(reply.SendInfoList.Select(info => new LayoutData(info)));
        return true;
    }

    async Task<bool> LoadReceivedYellsAsync(ListParam page)
    {
        if (await FetchAsync(to => new VoziYell.VoziYellClient(to).GetReceiveVoziListAsync(page)) is not { } reply) return false;
        yellModel.UpdateSendStatus(reply.SendStatus ?? new());
        yellModel.UpdateRecvStatus(reply.ReceiveLimit, reply.ReceiveTotal);
        nextOffset = reply.NextOffset;
        Append(reply.ReceiveInfoList.Select(info => new LayoutData(info, yellModel)));
        return true;
    }

    void NoteVisitorsOpened(long time)
    {
        var times = localData.GetFromJson<LatestUpdateTime>(LocalSaveKey.LatestUpdateTime);
        // The old time has to be read before it is replaced. If the list was last opened at 1000
        // and is opened now at 5000, a visit at 3000 is marked new; at the next opening it is
        // compared with 5000 and isn't.
        lastVisitLoadTime = times.OpenVisitTime;
        times.OpenVisitTime = time;
        localData.SetToJson(LocalSaveKey.LatestUpdateTime, times);
    }

    /// <summary>Each visit is a row, and each day begins with a header.</summary>
    async Task<bool> LoadVisitorsAsync(ListParam page)
    {
        // Taken before the call, so a visit made while the reply is under way is later than the
        // noted time and still counts as new next time.
        var askedAt = TimeUtility.GetCurrentUnixTimestampMillis();
        if (await FetchAsync(to => new Visitor.VisitorClient(to).ReturnListAsync(page)) is not { } reply) return false;
        // Only a first page that has arrived counts as an opening. Noting later pages too would
        // move lastVisitLoadTime to this opening and lose their badges.
        if (page.Offset == 0) NoteVisitorsOpened(askedAt);
        nextOffset = reply.NextOffset;
        foreach (var visit in Unlisted(reply.Visitors.Select(info => new LayoutData(info, newBadge: info.VisitTime > lastVisitLoadTime))))
        {
            // The last row may come from the page before, so a day that runs over two pages gets
            // one header. Days are compared in local time.
            if (rows is not [.., var last] || DayOf(last.VisitTime) != DayOf(visit.VisitTime))
                rows.Add(new(LayoutType.Header, header: "", visit.VisitTime));
            rows.Add(visit);
        }
        return true;

        static DateTime DayOf(long time) => TimeExtention.Local(time).Date;
    }

    async Task<bool> LoadInviteesAsync()
    {
        if (invitees == null)
        {
            if (await FetchAsync(to => new Invite.InviteClient(to).GetInviteeListAsync(new Empty())) is not { } reply) return false;
            invitees = [.. reply.UserInfos.Select(info => new LayoutData(info))];
            var completed = reply.UserInfos.Count(info => info.IsReceived);
            // Raised only after a fetch, not when the kept list is shown again. Of 5 invitees with
            // 2 received, it reports 2 and 3.
            inviteesCounted.Raise((completed, invitees.Count - completed));
        }

        nextOffset = -1;
        // One fetched list serves both tabs: CompleteInvite takes those received, Inviting the
        // rest. The counter below is the number of rows, so rows must be empty beforehand.
        rows.AddRange(invitees.Where(row => row.Invite!.HasReceived == (CurrentListType == FriendListType.CompleteInvite)));
        SetCounters(rows.Count, 0);
        return true;
    }

    async Task<bool> LoadInvitersAsync()
    {
        if (inviters == null)
        {
            if (await FetchAsync(to => new Invite.InviteClient(to).GetInviterListAsync(new Empty())) is not { } reply) return false;
            inviters = [.. reply.InviterInfos.Select(info => new LayoutData(info))];
            ReceiveInvitationRewards = reply.Rewards;
            ReceiveLimit = reply.ReceiveLimit;
        }

        nextOffset = -1;
        // The header with the deadline is added to the rows but not to the kept list, so 3
        // inviters make 4 rows and a count of 3.
        rows.AddRange(inviters.Prepend(new(LayoutType.Header, ReceiveLimit)));
        SetCounters(inviters.Count, 0);
        return true;
    }

    async Task<bool> LoadTreeFriendsAsync()
    {
        if (targetItemIds == null) return true;
        // Of the filter, only Help is sent.
        var request = new TargetTreeFriendListRequest { Help = FilterParam.Value.Help, TreeIdList = { targetItemIds } };
        if (await FetchAsync(to => new Friend.FriendClient(to).GetTargetTreeFriendListAsync(request)) is not { } reply) return false;

        // It comes whole, and comes again when it is pulled past its end.
        rows.Clear();
        nextOffset = 0;
        SetCounters(0, 0);
        // Keeps the order of the requested trees and skips those missing from the reply, whose
        // lookup in the map would throw.
        var grown = request.TreeIdList.Where(reply.TreeFriendsMap.ContainsKey);
        AppendFriends(grown.SelectMany(id => reply.TreeFriendsMap[id].FriendInfoList_));
        return true;
    }
}
