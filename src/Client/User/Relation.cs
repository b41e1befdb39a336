namespace Varnel.Ostrel;

using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Proto.VoziYell;

/// <summary>
/// The player's relation to another player: friendship, rank, tag, blocks and yells. There is one record for each other player, updated by
/// every reply and every change. A screen only subscribes to it.
/// </summary>
public sealed class Relation
{
    static readonly Dictionary<string, Relation> relations = [];

    /// <summary>The fields of each message that lead to players.</summary>
    static readonly Dictionary<MessageDescriptor, FieldDescriptor[]> paths = [];

    /// <summary>The last yell of the day has been sent.</summary>
    static bool areYellsSpent;

    public Property<FriendStatus> Status { get; } = new(default);
    public Property<FriendPointRank> Rank { get; } = new(default);

    /// <summary>What the rank follows from. Null until a profile has told.</summary>
    public Property<FriendPoint?> Points { get; } = new(null);

    public Property<FriendTagID> Tag { get; } = new(default);

    /// <summary>The player hides the other.</summary>
    public Property<bool> IsBlocking { get; } = new(false);

    /// <summary>The player blocks the other.</summary>
    public Property<bool> IsLockDown { get; } = new(false);

    public Property<SendButtonStatus> YellButton { get; } = new(default);

    /// <summary>For another player who signs in.</summary>
    public static void ForgetAll()
    {
        relations.Clear();
        areYellsSpent = false;
    }

    public static Relation With(string mycode)
    {
        if (!relations.TryGetValue(mycode, out var relation)) relations.Add(mycode, relation = new());
        return relation;
    }

    /// <summary>Takes whether the last yell of the day has been sent.</summary>
    public static void LearnYells(bool areSpent)
    {
        areYellsSpent = areSpent;
        if (!areSpent) return;

        foreach (var relation in relations.Values) relation.ForbidYell();
    }

    /// <summary>Asks the server how it stands now. False after a failure, of which the player isn't told.</summary>
    public static async Task<bool> RenewAsync(INetworkHandler network, string mycode) => await network.TryCallAsync(
        to => new Profile.ProfileClient(to).GetInfoAsync(new() { Mycode = mycode }),
        useConnecting: false, NetworkErrorNotifyRule.Ignore, repeatable: true) != null;

    /// <summary>Updates the relations to all players in a reply, at any depth.</summary>
    public static void Learn(IMessage message)
    {
        foreach (var path in PathsOf(message.Descriptor))
        {
            var value = path.Accessor.GetValue(message);
            foreach (var part in (value as IDictionary)?.Values ?? value as IEnumerable ?? new[] { value })
                if (part is IMessage inner) Learn(inner);
        }

        switch (message)
        {
            case IRelated { Mycode: not "" } player:
                With(player.Mycode).Update(player);
                break;
            case VisitorHomeReply home:
                With(home.UserInfo.Mycode).Update(home.FriendStatus, home.VoziYellButtonStatus);
                break;
            case ProfileInfo profile:
                var relation = With(profile.UserInfo.Mycode);
                relation.Update(profile.FriendStatus, profile.VoziYellButtonStatus);
                relation.Points.Value = profile.FriendPoint;
                relation.IsBlocking.Value = profile.IsBlocking;
                relation.IsLockDown.Value = profile.IsLockdown;
                break;
            case SendInfo chance:
                With(chance.User.Mycode).YellButton.Value = chance.ButtonStatus;
                break;
            case ReceiveInfo yell:
                With(yell.User.Mycode).LearnReturn(yell.CanReturn);
                break;
        }
    }

    public void Befriend()
    {
        if (Status.Value == FriendStatus.Friend) return;

        Status.Value = FriendStatus.Friend;
        AllowYell();
    }

    /// <summary>The friendship or a request for it has ended.</summary>
    public void End()
    {
        Status.Value = FriendStatus.NoneFriend;
        Rank.Value = FriendPointRank.NoneRank;
        Tag.Value = FriendTagID.TagNone;
    }

    public void Block()
    {
        IsBlocking.Value = true;
        Tag.Value = FriendTagID.TagNone;
        ForbidYell();
    }

    public void UnBlock()
    {
        IsBlocking.Value = false;
        AllowYell();
    }

    /// <summary>Takes whether a yell can be answered with another.</summary>
    public void LearnReturn(bool canReturn)
    {
        if (canReturn) YellButton.Value = SendButtonStatus.CanSend;
        else ForbidYell();
    }

    public void LockDown()
    {
        End();
        IsBlocking.Value = false;
        IsLockDown.Value = true;
    }

    static FieldDescriptor[] PathsOf(MessageDescriptor type)
    {
        if (paths.TryGetValue(type, out var known)) return known;

        var parts = type.Fields.InDeclarationOrder().Where(field => field.FieldType == FieldType.Message);
        return paths[type] = [.. parts.Where(field => IsPlayer(field.MessageType) || PathsOf(field.MessageType).Length > 0)];

        static bool IsPlayer(MessageDescriptor part) => typeof(IRelated).IsAssignableFrom(part.ClrType);
    }

    void Update(IRelated player)
    {
        if (player.IsFriend) Befriend();
        else if (Status.Value == FriendStatus.Friend) Status.Value = FriendStatus.NoneFriend;
        Rank.Value = player.FriendPointRank;
        if (player is UserInfo user) Tag.Value = user.FriendTagId;
    }

    void Update(FriendStatus status, SendButtonStatus yellButton)
    {
        Status.Value = status;
        YellButton.Value = yellButton;
        if (yellButton == SendButtonStatus.CanSend) areYellsSpent = false;
    }

    void ForbidYell()
    {
        if (YellButton.Value == SendButtonStatus.CanSend) YellButton.Value = SendButtonStatus.CanNotSend;
    }

    /// <summary>Only for friends. The button was off until the friendship began or the other was shown again.</summary>
    void AllowYell()
    {
        if (!areYellsSpent && Status.Value == FriendStatus.Friend && YellButton.Value == SendButtonStatus.CanNotSend)
            YellButton.Value = SendButtonStatus.CanSend;
    }
}
