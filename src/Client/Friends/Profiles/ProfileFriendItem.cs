/*
 * Shows how the viewer stands with a friend: medal, rank frame and tag. Follow subscribes to the
 * profile, and each change then redraws its own part through ShowRank or ShowTag, or switches the
 * whole item on or off.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>A friend's rank and tag on their profile.</summary>
public sealed class ProfileFriendItem : Component
{
    [FromTemplate] Node friendIconButton = null!;
    [FromTemplate] FriendMedal friendIcon = null!;
    [FromTemplate] Image friendIconFrame = null!;
    [FromTemplate] FriendTagItem tagItem = null!;
    [FromTemplate] Label tagName = null!;
    [FromTemplate] Node tagNoneItem = null!;

    /// <summary>
    /// The caller owns the result and must dispose it before following another profile, or both
    /// would write to the same item. The item shows only for a friend who is neither hidden nor
    /// blocked: (Friend, true) already switches it off.
    /// </summary>
    public IDisposable Follow(IProfileData profile)
    {
        friendIcon.Follow(profile.Mycode);
        return Disposable.Combine(
            profile.FriendRank.Subscribe(ShowRank),
            profile.FriendTag.CombineLatest(profile.FriendTagName, (tag, name) => (tag, name)).Subscribe(ShowTag),
            profile.FriendStatus.CombineLatest(profile.IsBlocking, profile.IsLockDown, (status, hides, blocks) => (status, hides || blocks))
                .Subscribe(relation => Node.Active = relation is (FriendStatus.Friend, false)));
    }

    void ShowRank(FriendPointRank rank)
    {
        friendIconButton.Active = rank != FriendPointRank.NoneRank;
        friendIconFrame.Material!.Set("_Top", rank.FriendRankTop());
        friendIconFrame.Material.Set("_Bottom", rank.FriendRankBottom());
    }

    void ShowTag((FriendTagID Tag, string Name) mark)
    {
        tagItem.Setup(mark.Tag);
        tagNoneItem.Active = mark.Tag == FriendTagID.TagNone;
        // Without a tag, the label invites the viewer to set one and the name is ignored.
        tagName.Text = tagNoneItem.Active ? "マークをつける" : mark.Name;
    }
}
