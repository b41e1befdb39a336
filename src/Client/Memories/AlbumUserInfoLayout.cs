namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;

/// <summary>A player's row on the screens of photos. With a button, a tap reports the player's code.</summary>
public sealed class AlbumUserInfoLayout : Component
{
    [FromTemplate] PlayerPlate writer = null!;
    [FromTemplate] Q7Button? button = null;

    string mycode = "";
    Action<string>? onSelect;

    public void Setup(UserInfo user, Action<string>? onSelectUser)
    {
        mycode = user.Mycode;
        onSelect = onSelectUser;
        writer.Show(user.Nickname, user.AvorinInfos.ThumbOf(0), user.AvorinInfos.ThumbOf(1), user.FruitBadgeId, user.FriendPointRank);
    }

    /// <summary>Switched off, the row looks the same but takes no tap.</summary>
    public void EnableButton(bool enabled) => button?.Enabled = enabled;

    protected override void OnCreate() => button?.Clicked.Subscribe(_ => onSelect?.Invoke(mycode)).AddTo(this);
}
