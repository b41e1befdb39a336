/*
 * Shows one entry of the list's Source in a reusable cell. Initialize wires the taps once, and
 * UpdateData then puts the photo at a given index into the cell, replacing the bindings to the one
 * before. Taps go out through the owner's signals.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Friends;

/// <summary>A photo in the grid.</summary>
public sealed class AlbumListLayoutItem : Component, IListItem
{
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] AlbumPicture photo = null!;
    [FromTemplate] AlbumReactionSelectButton reactionBtn = null!;
    [FromTemplate] Node lockIcon = null!, noticeIcon = null!, reactionNum = null!, namePanel = null!;
    [FromTemplate] Node deleteBg = null!, deleteCheck = null!, screen = null!;
    [FromTemplate] Label reactionNumTxt = null!, nickname = null!;
    [FromTemplate] FriendMedal friendIcon = null!;

    readonly CompositeDisposable bindings = [];

    AlbumListLayout list = null!;

    public string? PhotoId { get; private set; }

    public void Initialize(AlbumListLayout owner)
    {
        list = owner;
        bindings.AddTo(this);
        // PhotoId is read when the tap comes, so a cell that has changed its photo reports the
        // present one.
        button.Clicked.Subscribe(_ => list.PhotoSelected.Raise(PhotoId!)).AddTo(this);
        reactionBtn.SelectObservable.Subscribe(type => list.ReactionSelected.Raise((PhotoId!, type))).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        var data = list.Source[index];
        PhotoId = data.PhotoId;
        photo.Show(data.PhotoUrl);
        namePanel.Active = data.ShowName;
        nickname.Text = data.UserInfo.Nickname;
        friendIcon.Follow(data.UserInfo.Mycode);
        noticeIcon.Active = data.Notice;
        reactionBtn.Node.Active = data.ShowReaction;
        reactionNum.Active = !data.ShowReaction;

        // Without this, the former photo's properties would go on writing into the cell. Clear
        // rather than Dispose, as a disposed CompositeDisposable would at once dispose whatever is
        // added next.
        bindings.Clear();
        data.Locked.Subscribe(locked => lockIcon.Active = locked).AddTo(bindings);
        data.ReactionCount.Subscribe(count => reactionNumTxt.Text = $"{count}").AddTo(bindings);
        data.DeleteCheck.Subscribe(chosen => deleteCheck.Active = screen.Active = chosen).AddTo(bindings);
        data.DeleteMode.Subscribe(mode => deleteBg.Active = mode == AlbumDeleteMode.Choosing).AddTo(bindings);
        reactionBtn.Follow(data.SelfReaction).AddTo(bindings);
        return true;
    }
}
