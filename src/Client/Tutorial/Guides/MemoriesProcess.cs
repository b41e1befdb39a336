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
    public AbstractHubGuide Start(TutorialFlag flag) => Run(async () =>
    {
        LockHub();
        LockBackKey();
        if (flag == TutorialFlag.OpenMemoriesAlbum || await GuideStoriesAsync()) await GuideAlbumMenuAsync();
        return false;
    });

    /// <summary>False if the server didn't take the flag, without which the album stays locked.</summary>
    async Task<bool> GuideStoriesAsync()
    {
        await TellAsync("知らない間にペロリンは記念撮影をしていたようです", "<b>新しいフォト</b>があるみたいです\nさっそく見てみましょう");
        await LeadThroughHeaderAsync(NoticeType.MemoriesStories, () => stories.StoriesRoot != null);

        var viewer = stories.StoriesRoot!.Get<MemoriesPhotoStories>()!;
        var close = GuidePaths.StoriesClose.In(viewer);
        bool isReleased;
        using (Disable(close))
        {
            await GuideUploadAsync(GuidePaths.StoriesUpload.In(viewer));
            isReleased = await UserModel.Tutorial.UpdateFlagAsync(TutorialFlag.ReleaseMemoriesPhoto).WaitAsync(Gone);
            await Wait.Until(() => !LayerHandler.AlreadyLoading(), Gone);
        }

        if (close.Live() != null) PointFromBelow(close);
        await viewer.WaitClosingAsync(Gone);
        Arrow.Close();
        return isReleased;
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
