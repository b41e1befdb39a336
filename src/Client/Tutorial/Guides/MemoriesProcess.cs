namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Proto;

/// <summary>
/// Leads through saving the first photo, and on to the album. The album's own guide goes on from there, and marks its flag.
/// </summary>
public sealed class MemoriesProcess(IAppHandlers handlers, HubControls hub, MemoriesStoryHandler stories) : AbstractHubGuide(handlers, hub)
{
    const double ViewerSeconds = 0.2;

    /// <param name="flag"><see cref="TutorialFlag.OpenMemoriesAlbum"/> leaves the photo out.</param>
    public void Start(TutorialFlag flag) => Run(async () =>
    {
        LockHub();
        LockBackKey();
        if (flag == TutorialFlag.ReleaseMemoriesPhoto) await GuideStoriesAsync();
        if (UserModel.Tutorial.IsOpenMemories()) await GuideAlbumMenuAsync();
        return false;
    });

    async Task GuideStoriesAsync()
    {
        if (stories.StoriesRoot == null)
        {
            await TellAsync(
                "知らない間にペロリンは記念撮影をしていたようです",
                "<b>新しいフォト</b>があるみたいです\nさっそく見てみましょう");
            await LeadThroughHeaderAsync(NoticeType.MemoriesStories, () => stories.StoriesRoot != null);
        }

        var viewer = stories.StoriesRoot!.Get<MemoriesPhotoStories>()!;
        var close = GuidePaths.StoriesClose.In(viewer);
        using (Disable(close))
        using (Lock(GuidePaths.StoriesPhoto.In(viewer)))
        using (Lock(GuidePaths.StoriesTurning.In(viewer)))
        using (Lock(GuidePaths.StoriesRemove.In(viewer)))
        {
            await GuideUploadAsync(GuidePaths.StoriesUpload.In(viewer));
            await UserModel.Tutorial.UpdateFlagAsync(TutorialFlag.ReleaseMemoriesPhoto).WaitAsync(Gone);
            await Wait.Until(() => !LayerHandler.AlreadyLoading(), Gone);
        }

        if (viewer.Live() is { IsClosing: false }) PointFromBelow(close);
        await viewer.WaitClosingAsync(Gone);
        Arrow.Close();
    }

    /// <summary>A photo that can't be saved, or has been, doesn't hold the guide up.</summary>
    async Task GuideUploadAsync(Box upload)
    {
        using (Lock(upload))
        {
            await Wait.Seconds(ViewerSeconds, Gone);
            await TellAsync(
                "はじめてのオモイデフォトが撮れましたね",
                "オモイデフォトは普段見逃してしまうペロリンの仕草・表情をうつし出してくれる不思議な写真です",
                "オモイデフォトはそのままでは\n<b>撮影から24時間経つと消えて</b>しまいます",
                "お気に入りのフォトは消えてしまう前に<b>オモイデアルバムに保存</b>しましょう");
        }
        if (!upload.Running || upload.Get<Q7Button>() is not { Interactable: true } button) return;

        PointFromAbove(upload);
        await button.Clicked.FirstAsync(Gone);
        Arrow.Close();
        Lock(upload);
        if (await ComesAsync(() => stories.CommentInputRoot != null)) await GuideUploadCommentAsync();
    }

    async Task GuideUploadCommentAsync()
    {
        var editor = stories.CommentInputRoot!.Get<PhotoAttributeInput>()!;
        var closeLock = Disable(GuidePaths.CommentClose.In(editor));
        // Whoever has tried may leave: a photo that has run out meanwhile is refused for ever.
        editor.ConfirmObservable.Take(1).Subscribe(_ => closeLock.Dispose()).AddTo(editor);
        await TellAsync(
            "アルバムに保存する時にはあなたの好きなコメントを入力することができます",
            "アルバムは自分以外の方も見ることが出来ます\nペロリンをたくさんの人たちにおひろめしましょう");
        if (editor.IsClosing) return;

        GuidePaths.CommentField.In(editor).Get<NativeInputField>()!.ActivateInputField();
        await editor.WaitClosedAsync(Gone);
    }

    /// <summary>Ends at the tap, so that the back key is freed before the album's guide locks it.</summary>
    async Task GuideAlbumMenuAsync()
    {
        Hub.Footer.UpdateContent(UserModel.Tutorial);
        await TellAsync("オモイデフォト、オモイデアルバムはこちらから見ることができます");
        await LeadThroughFooterAsync<PotMainMemoriesMenu>(FooterMenuType.Memories, menu =>
        {
            Disable(GuidePaths.MemoriesMenuStories.In(menu));
            Disable(GuidePaths.MemoriesMenuMyPelorin.In(menu));
            return GuidePaths.MemoriesMenuAlbum.In(menu);
        });
    }
}
