namespace Varnel.Ostrel.Friends;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Block;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Proto.VoziYell;

// The calls that change a relation, and how the rows follow. Each answers whether the server has taken it.
partial class FriendModel
{
    static readonly FriendListType[] ListsOfFriends =
    [
        FriendListType.Friend, FriendListType.FriendSelect, FriendListType.SendVozi, FriendListType.FriendTagFilter,
        FriendListType.FriendTagAll, FriendListType.FleaMarket, FriendListType.Tree,
    ];

    static readonly FriendListType[] Searches = [FriendListType.Search, FriendListType.ProfileSearch];

    /// <summary>Here friends stand among others, with other buttons.</summary>
    static readonly FriendListType[] MixedLists = [.. Searches, FriendListType.ReciveVozi];

    readonly Signal<Unit> outdated = new();

    /// <summary>A player has joined the current list, or stands in it as something else. Only a new load brings their row.</summary>
    public Observable<Unit> OutdatedObservable => outdated;

    public async Task<bool> RequestAsync(string mycode)
    {
        var isSent =
            await ChangeAsync(to => new Friend.FriendClient(to).RequestAsync(Code(mycode)), mycode, Searches, [FriendListType.Applying]);
        if (isSent) UserEventTracker.TrackEvent(UserEvent.RequestFriend);
        return isSent;
    }

    public Task<bool> RequestCancelAsync(string mycode) =>
        ChangeAsync(to => new Friend.FriendClient(to).RequestCancelAsync(Code(mycode)), mycode, [FriendListType.Applying], Searches);

    public Task<bool> RequestAcceptAsync(string mycode) => ChangeAsync(
        to => new Friend.FriendClient(to).AcceptAsync(Code(mycode)), mycode,
        [FriendListType.Accepting], [.. ListsOfFriends, .. MixedLists]);

    public Task<bool> RequestRejectAsync(string mycode) =>
        ChangeAsync(to => new Friend.FriendClient(to).AcceptRejectAsync(Code(mycode)), mycode, [FriendListType.Accepting]);

    public Task<bool> DeleteAsync(string mycode) =>
        ChangeAsync(to => new Friend.FriendClient(to).DeleteAsync(Code(mycode)), mycode, leaves: null);

    /// <summary>Hides a player.</summary>
    public Task<bool> BlockUserAsync(string mycode) =>
        ChangeAsync(to => new Block.BlockClient(to).BlockAsync(Code(mycode)), mycode, leaves: null, [FriendListType.Blocking]);

    public Task<bool> UnBlockUserAsync(string mycode) =>
        ReturnAsync(to => new Block.BlockClient(to).UnblockAsync(Code(mycode)), mycode, FriendListType.Blocking);

    /// <summary>Blocks a player.</summary>
    public Task<bool> LockDownAsync(string mycode) =>
        ChangeAsync(to => new LockDown.LockDownClient(to).DoLockDownAsync(Code(mycode)), mycode, leaves: null, [FriendListType.LockDown]);

    public Task<bool> UnLockDownAsync(string mycode) =>
        ReturnAsync(to => new LockDown.LockDownClient(to).UnLockDownAsync(Code(mycode)), mycode, FriendListType.LockDown);

    public async Task<bool> SetAutoLockDownAsync(bool isOn)
    {
        var reply = await network.TryCallAsync(to => new LockDown.LockDownClient(to).SetAutoLockDownAsync(new() { AutoLockDown = isOn }));
        if (reply != null) IsAutoLockDown = isOn;
        return reply != null;
    }

    public async Task<bool> SendReportAsync(string mycode, ReportReasonType reason)
    {
        var request = new Proto.Block.ReportRequest { ReportReason = reason, MycodeRequest = Code(mycode) };
        return await network.TryCallAsync(to => new Proto.Block.Report.ReportClient(to).ReportAsync(request)) != null;
    }

    public async Task<bool> RespondInvitationAsync(string mycode, bool isAccept)
    {
        var request = new RespondInvitationRequest { Mycode = Code(mycode), IsAccepted = isAccept };
        if (await network.TryCallAsync(to => new Invite.InviteClient(to).RespondInvitationAsync(request)) == null) return false;
        if (inviters != null) RemoveItem(mycode);
        return true;
    }

    /// <summary>Also takes the player out of the lists of invitations, which aren't reloaded when their tab opens.</summary>
    public void RemoveItem(string mycode)
    {
        foreach (var kept in new[] { invitees, inviters }) kept?.RemoveAll(row => row.User.MyCode == mycode);
        RemoveRows(row => row.User.MyCode == mycode);
    }

    public void RecvYell(string yellId, bool canReturn)
    {
        foreach (var row in rows.Where(row => row.Yell?.YellId == yellId))
        {
            row.Yell!.Received.Value = true;
            row.User.Relation.LearnReturn(canReturn);
        }
    }

    /// <summary>Those that have come since the list was loaded were collected with the others, and join it.</summary>
    public void RecvYells(IReadOnlyList<ReceiveInfo> collected)
    {
        foreach (var yell in collected) RecvYell(yell.YellId, yell.CanReturn);
        if (HasMore || CurrentListType != FriendListType.ReciveVozi) return;

        rows.InsertRange(0, [.. Unlisted(collected.Reverse().Select(yell => new LayoutData(yell, yellModel)))]);
        refreshed.Raise(rows.Count);
    }

    public bool CanReceiveYell() => rows.Exists(row => row.Yell?.Received.Value == false);

    /// <summary>The changes have been saved. Whoever has lost the tag leaves its list, and whoever has got it joins.</summary>
    public void UpdateFriendTag(IReadOnlyDictionary<string, ChangeTagParam> changes)
    {
        UpdateTagSelect(changes);
        if (CurrentListType != FriendListType.FriendTagFilter) return;

        RemoveRows(row => row.User.Relation.Tag.Value != FilterTag);
        if (changes.Values.Any(change => change.AfterTag == FilterTag)) outdated.Raise(Unit.Default);
    }

    /// <summary>Marks the rows as changes that aren't saved yet would leave them.</summary>
    public void UpdateTagSelect(IReadOnlyDictionary<string, ChangeTagParam> changes)
    {
        foreach (var row in rows)
            if (changes.TryGetValue(row.User.MyCode, out var change)) row.TagSelect.Value = change.AfterTag == FilterTag;
    }

    static MycodeRequest Code(string mycode) => new() { Mycode = mycode };

    /// <param name="leaves">The lists from which the player's row goes; without them, all.</param>
    /// <param name="joins">The lists that have the player now, or show them as something else.</param>
    async Task<bool> ChangeAsync(
        Func<CallInvoker, AsyncUnaryCall<Empty>> call, string mycode, FriendListType[]? leaves, params FriendListType[] joins)
    {
        if (await network.TryCallAsync(call) == null)
        {
            // Mostly the other has acted meanwhile, such as accepted the request that was to be withdrawn.
            if (await Relation.RenewAsync(network, mycode)) outdated.Raise(Unit.Default);
            return false;
        }
        if (joins.Contains(CurrentListType)) outdated.Raise(Unit.Default);
        else if (leaves?.Contains(CurrentListType) != false) RemoveItem(mycode);
        return true;
    }

    /// <summary>Takes a player out of a list of those kept away, and so back into the others.</summary>
    async Task<bool> ReturnAsync(Func<CallInvoker, AsyncUnaryCall<Empty>> call, string mycode, FriendListType from)
    {
        if (!await ChangeAsync(call, mycode, [from])) return false;

        if (CurrentListType != from) outdated.Raise(Unit.Default);
        return true;
    }

    /// <summary>The server's list is shorter by as many, so the next page begins earlier.</summary>
    void RemoveRows(Func<LayoutData, bool> goes)
    {
        var removed = rows.RemoveAll(row => row.Type == LayoutType.User && goes(row));
        nextOffset -= removed;
        SetCounters(registeredNum.Value - removed, maxRegisteredNum.Value - (IsFiltering ? removed : 0));
        if (CurrentListType == FriendListType.Visitor) RemoveEmptyDays();
        refreshed.Raise(rows.Count);
    }

    void RemoveEmptyDays()
    {
        for (var i = rows.Count - 1; i >= 0; i--)
            if (rows[i].Type == LayoutType.Header && GetData(i + 1)?.Type != LayoutType.User) rows.RemoveAt(i);
    }
}
