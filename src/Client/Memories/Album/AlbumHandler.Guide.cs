namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

// What the album says about itself: a word in passing, one at each visit.
partial class AlbumHandler
{
    bool hasHinted;

    void HintAtAlbum(AlbumMainCategory category)
    {
        if (!category.IsAlbum()) HintOnce(TutorialFlag.OpenMemoriesAlbum, "<b>オモイデアルバム</b>では\nみんなが保存したフォトを見ることができます");
        if (category.IsBrowsing())
            HintOnce(TutorialFlag.OpenAlbumSearchTab, "「フォトをさがす」からは<b>着用アイテムやテーマタグで気になるフォトを探す</b>ことができます");

        // While there are no photos, the page says by itself which will come.
        if (category == AlbumMainCategory.MyPelorin && model.CurrentData.Count > 0)
            HintOnce(TutorialFlag.OpenAlbumMyPelorinTab, "「うちのこフォト」ではみんながアルバム保存した<b>「あなたのペロリンがうつったフォト」</b>を見ることができます");
    }

    void HintAtOwnPhoto() => HintOnce(
        TutorialFlag.OpenMyMemoriesAlbumDetail,
        "<b>フォトのサブメニュー</b>からは誤って消さないように<b>ロックをかけたりテキストの再編集</b>や<b>端末へのフォト保存</b>などが行なえます");

    void HintOnce(TutorialFlag flag, string message)
    {
        if (hasHinted || UserModel.Tutorial.IsCompleted(flag)) return;

        hasHinted = true;
        HintAsync(flag, message).Forget(Gone);
    }

    async Task HintAsync(TutorialFlag flag, string message)
    {
        (await OpenAsync<TutorialHint>()).Setup(message);
        await UserModel.Tutorial.UpdateFlagAsync(flag);
    }
}
