/*
 * Guides the player from the badge book over the detail and confirmation screens to a closing
 * talk. Start, GuideDetail and GuideConfirm each launch a flow and return at once, while
 * UpdateFlagAsync and EndAsync are awaited by the caller. The flows share one arrow, and their
 * locks add up until the guide is disposed, which EndAsync does itself.
 */
namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Visit;

/// <summary>Leads through the making of the first badge. The fruit book's handler tells it of each screen.</summary>
public sealed class BadgeCollectionProcess(IAppHandlers handlers) : AbstractGuide(handlers)
{
    /// <summary>
    /// PointFromBelow negates its depth, so 100 puts the arrow at -100 from the middle of the
    /// cell's badge; 40 puts it above a button.
    /// </summary>
    const int CellArrowDepth = 100, ButtonArrowHeight = 40;

    /// <param name="selectIndex">The row of the badge to make, which is in view.</param>
    public void Start(int selectIndex, FruitCollectionLayer book) => GuideSelectBadgeAsync(selectIndex, book).Forget(Gone);

    public void GuideDetail(FruitBadgeDetail detail)
    {
        Lock(GuidePaths.BadgeDetailFruit.In(detail));
        // The search button lies inside the fruit panel, so the lock above already stops its taps;
        // this greys it too.
        Disable(GuidePaths.BadgeDetailSearch.In(detail));
        Disable(GuidePaths.BadgeDetailBack.In(detail));
        GuideCreateAsync(detail, GuidePaths.BadgeDetailCreate).Forget(Gone);
    }

    public void GuideConfirm(FruitBadgeCreateConfirm confirm)
    {
        Disable(GuidePaths.BadgeConfirmClose.In(confirm));
        GuideCreateAsync(confirm, GuidePaths.BadgeConfirmCreate).Forget(Gone);
    }

    /// <summary>
    /// False means that the server didn't take the flag. EndAsync neither calls this nor checks it,
    /// so the caller has to.
    /// </summary>
    public Task<bool> UpdateFlagAsync() => UserModel.Tutorial.UpdateFlagAsync(TutorialFlag.CreatableFruitBadge);

    /// <summary>Tells what badges are good for, and ends the guide.</summary>
    public async Task EndAsync()
    {
        await TellAsync(
            "かわいいバッジを貰いましたね！\nバッジはプロフィールに\n飾ることが出来ます",
            "フレンドのバッジ図鑑は\nフレンドのプロフィールから見ることが出来ます");
        // The callback becomes a task here, so the next message waits until the tip reports that
        // it is done.
        await Callbacks.WaitAsync(done => Tips.Create(TutorialTipsType.ProfileBadge, done), Gone);
        await TellAsync(
            "フレンドのバッジ図鑑を見て\n足りない木の実を見つけたら",
            "サプライズで送ってあげたり\n違う木の実と交換をお願いするのも\n良いかもしれませんね♪");
        Dispose();
    }

    async Task GuideSelectBadgeAsync(int selectIndex, FruitCollectionLayer book)
    {
        LockBackKey();
        Disable(GuidePaths.BookTitle.In(book));
        await book.WaitTransition();
        book.SetTutorialMode(true);
        // The book may be gone before the guide is, hence the check with Live.
        Disposable.Create(() => book.Live()?.SetTutorialMode(false)).AddTo(this);
        await TellAsync(
            "この画面は「バッジ図鑑」\n集めたバッジを確認できます",
            "さきほど集めた木の実を\nペロリンに渡して\nバッジ作りをお願いしましょう");

        // Without a cell to tap, the player would be left behind a dead back key, so the guide
        // ends and frees its locks.
        if (book.GetItem(selectIndex)?.Get<FruitCollectionLayoutItem>() is not { } cell)
        {
            Dispose();
            return;
        }
        cell.Button.Enabled = true;
        PointFromBelow(GuidePaths.BookCellBadge.In(cell), CellArrowDepth);
    }

    async Task GuideCreateAsync(AbstractSubLayer screen, GuidePath path)
    {
        // GuideSelectBadgeAsync ends with its arrow still standing, so the next screen has to take
        // it away.
        Arrow.Close();
        await Wait.Until(() => screen.Interactable, Gone);
        var button = path.In(screen);
        PointFromAbove(button, ButtonArrowHeight);
        await button.Get<Q7Button>()!.Clicked.FirstAsync(Gone);
        Arrow.Close();
    }
}
