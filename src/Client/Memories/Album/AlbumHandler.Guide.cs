namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

// The guide through the album's first opening, and three tips. How far the player has come is known only by the tutorial's flags.
partial class AlbumHandler
{
    const double FocusTime = 2;

    static readonly string[] listMessages =
    [
        "<b>オモイデアルバム</b>ではみんなが保存したフォトを見ることができます",
        "<b>「フレンド」</b>では自分とフレンドの最新のアルバム保存されたフォトが表示されます",
        "他のフォトも見てみましょう",
    ];

    static readonly string[] photoMessages =
    [
        "この画面では大きな画像やアルバムのコメント、テーマタグが確認できます",
        "フォトにうつったペロリンが<b>着用しているアイテム</b>もわかります",
        "おしゃれなペロリンを見かけたらチェックしてみましょう",
        "たくさんのオモイデを残してアルバムを通じてペロリン、フレンドとの絆を深めましょう",
    ];

    TutorialArrowLayer? arrow;
    bool holdsBackKey;

    /// <summary>After the guide the player looks around undisturbed. Tips come at the next visit.</summary>
    bool hasGuided;

    bool IsForceTutorial => UserModel.Tutorial.IsOpenMemories() && !UserModel.Tutorial.IsCompleted(TutorialFlag.OpenMemoriesAlbum);
    bool IsOpenSearchTutorial => IsTipDue(TutorialFlag.OpenAlbumSearchTab);
    bool IsOpenMyPhotoTutorial => !IsOpenSearchTutorial && IsTipDue(TutorialFlag.OpenMyMemoriesAlbumDetail);

    /// <summary>While there are no photos, the page says by itself which will come.</summary>
    bool MayExplainMyPelorin => IsTipDue(TutorialFlag.OpenAlbumMyPelorinTab) && model.CurrentData.Count > 0;

    bool IsTipDue(TutorialFlag flag) =>
        !hasGuided && UserModel.Tutorial.IsOpenMemories() && !IsForceTutorial && !UserModel.Tutorial.IsCompleted(flag);

    /// <summary>Takes the step that a list just shown calls for.</summary>
    async Task GuideThroughAsync(AlbumListLayer layer, AlbumMainCategory category)
    {
        if (IsForceTutorial && category == AlbumMainCategory.Trend) await TutorialGuideAlbumNewAsync(layer);
        else if (category.IsBrowsing()) await TutorialSearchTabAsync();
        else if (category == AlbumMainCategory.MyPelorin && MayExplainMyPelorin)
            await TellOnceAsync(TutorialFlag.OpenAlbumMyPelorinTab, "「うちのこフォト」ではみんながアルバム保存した<b>「あなたのペロリンがうつったフォト」</b>を見ることができます");
    }

    async Task TutorialGuideAlbumListAsync(AlbumListLayer layer)
    {
        BackKeyIgnore = holdsBackKey = true;
        layer.SetTutorialMode(true);
        await TellAsync(TapGoal.On(() => [layer.Live()?.OfferTab(AlbumMainCategory.Search)]), listMessages);
        if (layer.Live() == null) return;

        await PointAtAsync(layer.OfferTab(AlbumMainCategory.Search), height: 85);
        layer.CategoryChangeObservable.Take(1).Subscribe(_ => arrow.Live()?.Close()).AddTo(layer);
    }

    /// <summary>Without a photo to tap the guide lets the player go, and begins anew next time.</summary>
    async Task TutorialGuideAlbumNewAsync(AlbumListLayer layer)
    {
        layer.SetTutorialMode(true);
        await TellAsync(
            TapGoal.On(() => [layer.Live()?.OfferFirstPhoto()?.Parent]),
            "<b>「さがす」</b>ではみんながアルバムに\n保存した人気・最新のフォトなどを\nチェックできます", "詳しく見てみましょう");
        if (layer.Live()?.OfferFirstPhoto() is { } cell) await PointAtAsync(cell, height: 75);
        else EndGuideLock();
    }

    Task TutorialGuideAlbumPhotoAsync()
    {
        EndGuideLock();
        hasGuided = true;
        return TellOnceAsync(TutorialFlag.OpenMemoriesAlbum, photoMessages);
    }

    async Task TutorialSearchTabAsync()
    {
        if (IsOpenSearchTutorial && !Gone.IsCancellationRequested)
            await TellOnceAsync(TutorialFlag.OpenAlbumSearchTab, "「フォトをさがす」からは<b>着用アイテムやテーマタグで気になるフォトを探す</b>ことができます");
    }

    async Task TutorialOpenMyPhotoAsync(AlbumPhotoLayer layer)
    {
        BackKeyIgnore = holdsBackKey = true;
        layer.SetTutorialMode(true);
        try
        {
            await TellAsync("<b>フォトのサブメニュー</b>からは\n誤って消さないように<b>ロックをかけたり\nテキストの再編集</b>や\n<b>端末へのフォト保存</b>などが行なえます");
            var focus = await OpenAsync<TutorialFocusLayer>(LayerType.Front);
            focus.SetFocus(layer.MenuButton, Vector2.Zero, new(56, 56));
            await focus.CloseAfterAsync(FocusTime, Gone);
            await TellOnceAsync(TutorialFlag.OpenMyMemoriesAlbumDetail, "引き続き<b>オモイデアルバム</b>を\nお楽しみください♪");
        }
        finally
        {
            layer.Live()?.SetTutorialMode(false);
            EndGuideLock();
        }
    }

    void EndGuideLock()
    {
        if (holdsBackKey) BackKeyIgnore = holdsBackKey = false;
        albumListLayer.Live()?.SetTutorialMode(false);
        arrow.Live()?.Close();
    }

    Task TellOnceAsync(TutorialFlag flag, params string[] messages)
    {
        UserModel.Tutorial.UpdateFlagAsync(flag).Forget(Gone);
        return TellAsync(messages);
    }

    Task TellAsync(params string[] messages) => TellAsync(goal: null, messages);

    /// <param name="goal">What the last page asks for. Looking it up frees it.</param>
    async Task TellAsync(TapGoal? goal, params string[] messages)
    {
        arrow.Live()?.Close();
        var popup = await OpenAsync<TutorialMessagePopup>();
        popup.MoveGuideAside();
        popup.Setup(messages, onClose: null, goal);
        await popup.WaitClosedAsync(Gone);
    }

    async Task PointAtAsync(Node target, int height)
    {
        arrow = await OpenAsync<TutorialArrowLayer>(LayerType.Front);
        arrow.SetPosition(((Box)target).WorldCenter, height, upSideDown: false);
    }
}
