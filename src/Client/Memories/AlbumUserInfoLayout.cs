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

    /// <param name="onSelectUser">Without it the row takes no tap.</param>
    public void Setup(UserInfo user, Action<string>? onSelectUser)
    {
        mycode = user.Mycode;
        onSelect = onSelectUser;
        EnableButton(onSelectUser != null);
        writer.Show(user.Nickname, user.AvorinInfos.ThumbOf(0), user.AvorinInfos.ThumbOf(1), user.FruitBadgeId, user.Mycode);
    }

    /// <summary>Switched off, the row looks the same but takes no tap.</summary>
    public void EnableButton(bool enabled) => button?.Enabled = enabled;

    protected override void OnCreate() => button?.Clicked.Subscribe(_ => onSelect?.Invoke(mycode)).AddTo(this);
}
