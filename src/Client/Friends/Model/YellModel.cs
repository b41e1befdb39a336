/*
 * Calls the server to send or collect yells and turns each successful reply into local state: what
 * is left for today, the month bonus, the rewards among the player's items and the yell buttons of
 * relations. What is left is worked out anew from the server's limit and total, not counted down
 * here. A null reply leaves all this as it was. Marking a row as received is left to
 * FriendModel.RecvYell.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.VoziYell;

/// <summary>Sends and collects yells, and knows how many are left today. Each call answers null when it has failed.</summary>
public sealed class YellModel(INetworkHandler network, IUserItemModel userItem)
{
    const int MostAtOnce = 200;

    readonly Property<int> sendLimit = new(0), recvLimit = new(0);
    readonly Property<bool> isMonthBonus = new(false);

    /// <summary>At how many friends the player can still yell today.</summary>
    public ReadOnlyReactiveProperty<int> SendLimit => sendLimit;

    /// <summary>How many yells the player can still collect today.</summary>
    public ReadOnlyReactiveProperty<int> RecvLimit => recvLimit;

    /// <summary>The month's purchases let the player yell at more friends.</summary>
    public ReadOnlyReactiveProperty<bool> IsMonthBonus => isMonthBonus;

    /// <summary>
    /// With a limit of 30 and a total of 28 this leaves 2; with a total of 30 it leaves 0, and the
    /// relations learn that the yells are spent. A total above the limit gives a negative number,
    /// which counts as spent too.
    /// </summary>
    public void UpdateSendStatus(SendStatus status)
    {
        sendLimit.Value = status.SendLimit - status.SendTotal;
        isMonthBonus.Value = status.MonthTotalBonus;
        Relation.LearnYells(areSpent: sendLimit.Value <= 0);
    }

    public void UpdateRecvStatus(int dayLimit, int dayTotal) => recvLimit.Value = dayLimit - dayTotal;

    public async Task<SendReply?> SendYellAsync(string myCode)
    {
        var reply =
            await network.TryCallAsync(to => new VoziYell.VoziYellClient(to).SendVoziAsync(new() { Mycode = myCode }), repeatable: true);
        if (reply == null) return null;
        UserEventTracker.TrackEvent(UserEvent.SendVoziYell);
        Relation.With(myCode).YellButton.Value = SendButtonStatus.AlreadySend;
        UpdateSendStatus(reply.SendStatus);
        return reply;
    }

    public async Task<ReceiveReply?> ReceiveYellAsync(string yellId)
    {
        var request = new ReceiveRequest { YellId = yellId };
        var reply = await network.TryCallAsync(to => new VoziYell.VoziYellClient(to).ReceiveVoziAsync(request), repeatable: true);
        if (reply != null) Book(reply.Rewards, reply.ReceiveLimit, reply.ReceiveTotal);
        return reply;
    }

    public async Task<ReceiveVoziBulkReply?> ReceiveYellBulkAsync()
    {
        var reply = await network.TryCallAsync(to => new VoziYell.VoziYellClient(to).ReceiveVoziBulkAsync(new() { Limit = MostAtOnce }));
        if (reply == null) return null;
        // The bulk reply carries the sending counts as well, so both limits are renewed from it.
        UpdateSendStatus(reply.ReceiveVoziList.SendStatus);
        Book(reply.Rewards, reply.ReceiveVoziList.ReceiveLimit, reply.ReceiveVoziList.ReceiveTotal);
        return reply;
    }

    /// <summary>
    /// Both ways of collecting end here. The new RecvLimit also reaches the CanReceive of listed
    /// rows.
    /// </summary>
    void Book(IEnumerable<Reward> rewards, int dayLimit, int dayTotal)
    {
        UserEventTracker.TrackEvent(UserEvent.ReceiveVoziYell);
        userItem.Upsert(rewards);
        UpdateRecvStatus(dayLimit, dayTotal);
    }
}
