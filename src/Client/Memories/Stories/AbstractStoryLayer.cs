/*
 * Subclasses hand over the function that makes photos through GetPhoto, then call ShowTexts and
 * ShowPhotoAsync for the story to show. At most one request for a photo runs at a time, and the
 * loading node doubles as the flag for it. That same flag holds back the back action and delays an
 * unforced close.
 */
namespace Varnel.Ostrel.Memories;

using System.Globalization;
using Varnel.Ostrel.Proto.Memories;

/// <summary>Shows one story at a time: its photo, time, comment and companion. The avatars behind it keep quiet.</summary>
public abstract class AbstractStoryLayer : AbstractSubLayer
{
    const double DevelopTime = 0.2;
    const float CommentHeight = 200, CommentHeightWithCompanion = 160;

    static readonly Color undeveloped = new(33 / 255f, 33 / 255f, 33 / 255f);

    [FromTemplate] Picture rawImage = null!;
    [FromTemplate] Label commentLabel = null!, timeLabel = null!;
    [FromTemplate] Node loading = null!;
    [FromTemplate] AlbumUserInfoLayout friendInfo = null!;
    [FromTemplate] Q7Button closeButton = null!;

    /// <summary>
    /// The latest story asked for. A running ShowPhotoAsync compares against it to see whether its
    /// photo is still the right one.
    /// </summary>
    StoryInfo? wanted;

    protected Func<StoryInfo, Task<Texture?>> GetPhoto { get; set; } = null!;
    /// <summary>
    /// False from the start of ShowPhotoAsync until the photo is set, and it stays false if none
    /// could be made. The slide show's clock stands still meanwhile.
    /// </summary>
    protected bool HasPhoto => rawImage.Source.Live() != null;
    protected bool IsLoading => loading.Active;

    protected override bool MutesAvatars => true;

    protected void ShowTexts(StoryInfo info, Action<string> onSelectCompanion)
    {
        timeLabel.Text = TimeExtention.Local(info.CreateDate).ToString("yyyy.MM.dd HH:mm", CultureInfo.InvariantCulture);
        commentLabel.Text = info.Comment;
        friendInfo.Node.Active = info.CompanionUserInfo is { Mycode: not "" };
        if (friendInfo.Node.Active) friendInfo.Setup(info.CompanionUserInfo, onSelectCompanion);
        var height = friendInfo.Node.Active ? CommentHeightWithCompanion : CommentHeight;
        commentLabel.Box.Grow = commentLabel.Box.Grow with { Y = height };
    }

    /// <summary>Waits for one photo at a time. Stories that were passed meanwhile aren't shot at all.</summary>
    protected async Task ShowPhotoAsync(StoryInfo info)
    {
        wanted = info;
        Tween.Kill(rawImage);
        rawImage.Source = null;
        rawImage.Color = undeveloped;
        // The call already running picks up the new story in its loop, so this one returns before
        // any photo is shown.
        if (IsLoading) return;

        loading.Active = true;
        Texture? photo;
        do
        {
            // If B and then C are asked for while A is awaited, the next round takes C and B is
            // skipped.
            info = wanted;
            photo = await GetPhoto(info).WaitAsync(Gone);
        }
        while (info != wanted && !IsClosing);

        loading.Active = false;
        // Closing can end the loop with an outdated photo, which must not be shown.
        if (info != wanted) return;

        rawImage.Source = photo;
        _ = rawImage.TweenColor(Color.White, DevelopTime);
    }

    protected override Task OnOpen()
    {
        closeButton.Clicked.Subscribe(_ => Close()).AddTo(this);
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason)
    {
        if (!IsLoading) base.OnBack(reason);
    }

    /// <summary>The room stays covered until a running shot has put it back together.</summary>
    protected override async Task OnClose(bool force)
    {
        // A forced close skips the wait; otherwise it ends with the request or with the layer
        // itself.
        if (!force && IsLoading) await Wait.Until(() => this.Live() == null || !IsLoading);
        await base.OnClose(force);
    }
}
