/*
 * Shows hints about the album and, if the player accepts an offer, leads them through a guide.
 * HintAtAlbum and HintAtOwnPhoto choose a hint, HintOnce lets one through, and HintAsync shows it
 * and starts the guide that it offers. The album's guide begins in GuideListAsync, goes on in
 * GuideNewAsync once the category turns to Trend, and ends with GuidePhotoAsync; GuideMenuAsync is
 * a separate one about the menu of an own photo. The steps share isGuiding, holdsBackKey and
 * arrow, and EndGuideLock resets them together.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

// What the album says about itself: a word in passing, one at each visit. Two of them offer a guide.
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

    /// <summary>
    /// Null until the first PointAtAsync, and not set back when the arrow closes, so it has to be
    /// read through Live().
    /// </summary>
    TutorialArrowLayer? arrow;

    /// <summary>The player has asked for the guide, and nothing answers but what it offers.</summary>
    bool isGuiding;

    /// <summary>
    /// Tells whether a guide has set BackKeyIgnore, so that EndGuideLock releases the back key only
    /// if it was taken here.
    /// </summary>
    bool holdsBackKey;
    bool hasHinted;

    void HintAtAlbum(AlbumListLayer layer, AlbumMainCategory category)
    {
        // A running guide suppresses the hints. Trend leads on to its second step, and other
        // categories leave it waiting.
        if (isGuiding)
        {
            if (category == AlbumMainCategory.Trend) GuideNewAsync(layer).Forget(Gone);
            return;
        }

        // The order is the priority. On Trend with neither flag completed this hint wins, and the
        // search hint has to wait for a later occasion.
        if (!category.IsAlbum())
            HintOnce(layer, TutorialFlag.OpenMemoriesAlbum, "<b>オモイデアルバム</b>には\nみんなのお気に入りのフォトがならびます", () => GuideListAsync(layer));
        if (category.IsBrowsing())
            HintOnce(layer, TutorialFlag.OpenAlbumSearchTab, "「フォトをさがす」からは<b>着用アイテムやテーマタグで気になるフォトを探す</b>ことができます");

        // While there are no photos, the page says by itself which will come.
        if (category == AlbumMainCategory.MyPelorin && model.CurrentData.Count > 0)
            HintOnce(layer, TutorialFlag.OpenAlbumMyPelorinTab, "「うちのこフォト」ではみんながアルバム保存した<b>「あなたのペロリンがうつったフォト」</b>を見ることができます");
    }

    void HintAtOwnPhoto(AlbumPhotoLayer layer) => HintOnce(
        layer, TutorialFlag.OpenMyMemoriesAlbumDetail, "自分のフォトには\n<b>サブメニュー</b>があります", () => GuideMenuAsync(layer));

    /// <param name="guide">What a tap on the words begins. It marks the flag itself.</param>
    void HintOnce(AbstractSubLayer page, TutorialFlag flag, string message, Func<Task>? guide = null)
    {
        if (hasHinted || UserModel.Tutorial.IsCompleted(flag)) return;

        // Set before the hint opens, because HintAtAlbum calls again at once and a second hint
        // would open over the first.
        hasHinted = true;
        HintAsync(page, flag, message, guide).Forget(Gone);
    }

    async Task HintAsync(AbstractSubLayer page, TutorialFlag flag, string message, Func<Task>? guide)
    {
        var hint = await OpenAsync<TutorialHint>();
        if (guide == null)
        {
            hint.Setup(message, page: page);
            await hint.WaitClosingAsync(Gone);
        }
        else if (await hint.OfferAsync(message, page: page))
        {
            // An accepted guide marks the flag at its last step, so one that is broken off can be
            // offered again. A declined offer goes on to the flag below.
            await guide();
            return;
        }
        if (!Service.Tutorial.ComesAgain(flag, hint)) await UserModel.Tutorial.UpdateFlagAsync(flag);
    }

    async Task GuideListAsync(AlbumListLayer layer)
    {
        hasHinted = isGuiding = BackKeyIgnore = holdsBackKey = true;
        layer.SetTutorialMode(true);
        await TellAsync(listMessages);
        // The player may have lost the screen while the messages were open.
        if (layer.Live() == null) return;

        await PointAtAsync(layer.OfferTab(AlbumMainCategory.Search), height: 85);
        // The field is read when the category changes, not now, and Take(1) leaves later changes
        // of tab alone.
        layer.CategoryChangeObservable.Take(1).Subscribe(_ => arrow.Live()?.Close()).AddTo(layer);
    }

    /// <summary>Without a photo to tap the guide lets the player go, and is offered again next time.</summary>
    async Task GuideNewAsync(AlbumListLayer layer)
    {
        layer.SetTutorialMode(true);
        await TellAsync(
            "<b>「さがす」</b>ではみんながアルバムに\n保存した人気・最新のフォトなどを\nチェックできます", "詳しく見てみましょう");
        if (layer.Live()?.OfferFirstPhoto() is { } cell) await PointAtAsync(cell, height: 75);
        else EndGuideLock();
    }

    Task GuidePhotoAsync()
    {
        EndGuideLock();
        return TellOnceAsync(TutorialFlag.OpenMemoriesAlbum, photoMessages);
    }

    async Task GuideMenuAsync(AlbumPhotoLayer layer)
    {
        BackKeyIgnore = holdsBackKey = true;
        layer.SetTutorialMode(true);
        try
        {
            await TellAsync("<b>フォトのサブメニュー</b>からは\n誤って消さないように<b>ロックをかけたり\nテキストの再編集</b>や\n<b>端末へのフォト保存</b>などが行なえます");
            var focus = await OpenAsync<TutorialFocusLayer>(LayerType.Front);
            focus.SetFocus(layer.MenuButton, Vector2.Zero, new(56, 56));
            await Wait.Seconds(FocusTime, Gone);
            focus.Close();
            await TellOnceAsync(TutorialFlag.OpenMyMemoriesAlbumDetail, "引き続き<b>オモイデアルバム</b>を\nお楽しみください♪");
        }
        finally
        {
            // Runs on cancellation or failure too; otherwise the menu and the back key would stay
            // locked.
            layer.Live()?.SetTutorialMode(false);
            EndGuideLock();
        }
    }

    void EndGuideLock()
    {
        isGuiding = false;
        if (holdsBackKey) BackKeyIgnore = holdsBackKey = false;
        albumListLayer.Live()?.SetTutorialMode(false);
        arrow.Live()?.Close();
    }

    Task TellOnceAsync(TutorialFlag flag, params string[] messages)
    {
        // Not awaited, so the messages don't wait for the flag to be stored.
        UserModel.Tutorial.UpdateFlagAsync(flag).Forget(Gone);
        return TellAsync(messages);
    }

    async Task TellAsync(params string[] messages)
    {
        arrow.Live()?.Close();
        var popup = await OpenAsync<TutorialMessagePopup>();
        popup.MoveGuideAside();
        popup.Setup(messages, onClose: null);
        await popup.WaitClosedAsync(Gone);
    }

    async Task PointAtAsync(Node target, int height)
    {
        arrow = await OpenAsync<TutorialArrowLayer>(LayerType.Front);
        // The target has to be a Box, or the cast throws. Its centre is read only after the
        // arrow's layer has opened.
        arrow.SetPosition(((Box)target).WorldCenter, height, upSideDown: false);
    }
}
