/*
 * Runs the album's tutorial, driven by calls that report what the player has opened. BeginAsync
 * locks the back key and points at the search tab, the list's GoOnAsync then points at a photo,
 * and the photo's GoOnAsync ends the first guide. While that one leads, IsDue holds back the later
 * explanations of search, the player's own pelorin and the photo menu. Texts are awaited, and a
 * layer can close meanwhile, hence the checks with Live.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

/// <summary>
/// Leads through the album's first opening, and later explains three of its features, each once. How far the player has come is known only
/// by the tutorial's flags.
/// </summary>
public sealed class AlbumGuide(IAppHandlers handlers) : AbstractGuide(handlers, popup => popup.MoveGuideAside())
{
    const int TabArrowHeight = 30, PhotoArrowHeight = 75;
    const double MenuSeconds = 2;

    static readonly string[] listPages =
    [
        "<b>オモイデアルバム</b>ではみんなが保存したフォトを見ることができます",
        "<b>「フレンド」</b>では自分とフレンドの最新のアルバム保存されたフォトが表示されます",
        "他のフォトも見てみましょう",
    ];

    static readonly string[] photoPages =
    [
        "この画面では大きな画像やアルバムのコメント、テーマタグが確認できます",
        "フォトにうつったペロリンが<b>着用しているアイテム</b>もわかります",
        "おしゃれなペロリンを見かけたらチェックしてみましょう",
        "たくさんのオモイデを残してアルバムを通じてペロリン、フレンドとの絆を深めましょう",
    ];

    /// <summary>
    /// Held from BeginAsync across several calls until Free, so whoever ends the guide early has to
    /// call Free.
    /// </summary>
    IDisposable? backKeyLock;

    /// <summary>The first guide isn't over. Until then a photo only opens.</summary>
    public bool IsLeading => UserModel.Tutorial.IsOpenMemories() && !UserModel.Tutorial.IsCompleted(TutorialFlag.OpenMemoriesAlbum);

    bool IsSearchDue => IsDue(TutorialFlag.OpenAlbumSearchTab);

    /// <summary>The album has opened.</summary>
    public async Task BeginAsync(AlbumListLayer list)
    {
        backKeyLock = LockBackKey();
        list.SetTutorialMode(true);
        await TellAsync(listPages);
        if (list.Live() == null) return;

        PointAt(((Box)list.OfferSearchTab()).WorldCenter, TabArrowHeight);
        // The arrow has done its work at the first change of category. A later arrow must not be
        // closed by this subscription, so it takes only one.
        list.CategoryChangeObservable.Take(1).Subscribe(_ => Arrow.Close()).AddTo(list);
    }

    /// <summary>Another list is shown.</summary>
    public async Task GoOnAsync(AlbumListLayer list, AlbumMainCategory category)
    {
        if (IsLeading && category == AlbumMainCategory.Trend) await LeadToPhotoAsync(list);
        else if (category.IsBrowsing()) await ExplainSearchAsync();
        else if (category == AlbumMainCategory.MyPelorin && IsDue(TutorialFlag.OpenAlbumMyPelorinTab))
            await TellOnceAsync(TutorialFlag.OpenAlbumMyPelorinTab, "「うちのこフォト」ではみんながアルバム保存した<b>「あなたのペロリンがうつったフォト」</b>を見ることができます");
    }

    /// <summary>A photo is shown.</summary>
    public async Task GoOnAsync(AlbumListLayer? list, AlbumPhotoLayer photo, bool isOwn)
    {
        if (IsLeading)
        {
            Free(list);
            // Sets the flag that ends IsLeading, so from here on the later explanations can become
            // due.
            await TellOnceAsync(TutorialFlag.OpenMemoriesAlbum, photoPages);
        }
        else if (isOwn && !IsSearchDue && IsDue(TutorialFlag.OpenMyMemoriesAlbumDetail)) await ExplainMenuAsync(photo);
    }

    public async Task ExplainSearchAsync()
    {
        // TellOnceAsync uses up the flag, so a guide that is gone must not reach it.
        if (IsSearchDue && !Gone.IsCancellationRequested)
            await TellOnceAsync(TutorialFlag.OpenAlbumSearchTab, "「フォトをさがす」からは<b>着用アイテムやテーマタグで気になるフォトを探す</b>ことができます");
    }

    /// <summary>Lets go of the player. A guide that isn't over begins anew another time.</summary>
    public void Free(AlbumListLayer? list)
    {
        // Can be called repeatedly and with a list that is null or closed.
        backKeyLock?.Dispose();
        backKeyLock = null;
        list.Live()?.SetTutorialMode(false);
        Arrow.Close();
    }

    bool IsDue(TutorialFlag flag) => UserModel.Tutorial.IsOpenMemories() && !IsLeading && !UserModel.Tutorial.IsCompleted(flag);

    async Task LeadToPhotoAsync(AlbumListLayer list)
    {
        list.SetTutorialMode(true);
        await TellAsync("<b>「さがす」</b>ではみんながアルバムに\n保存した人気・最新のフォトなどを\nチェックできます", "詳しく見てみましょう");
        if (list.Live()?.OfferFirstPhoto() is { } cell) PointAt(((Box)cell).WorldCenter, PhotoArrowHeight);
        else Free(list);
    }

    async Task ExplainMenuAsync(AlbumPhotoLayer photo)
    {
        using var backKey = LockBackKey();
        photo.SetTutorialMode(true);
        await TellAsync("<b>フォトのサブメニュー</b>からは\n誤って消さないように<b>ロックをかけたり\nテキストの再編集</b>や\n<b>端末へのフォト保存</b>などが行なえます");
        await FocusAsync((Box)photo.MenuButton, Vector2.Zero, new(56, 56), MenuSeconds, LayerType.Front);
        // The flag is set only with this last text. Until then the explanation stays due.
        await TellOnceAsync(TutorialFlag.OpenMyMemoriesAlbumDetail, "引き続き<b>オモイデアルバム</b>を\nお楽しみください♪");
        photo.Live()?.SetTutorialMode(false);
    }

    Task TellOnceAsync(TutorialFlag flag, params string[] pages)
    {
        // Marked before telling, so that a second call during the pages doesn't find the flag
        // still due.
        Service.Tutorial.MarkSeen(flag);
        return TellAsync(pages);
    }

    void PointAt(Vector3 target, int height) => Arrow.Set(LayerType.Front, target, height, upSideDown: false);
}
