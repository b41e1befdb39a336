/*
 * Opens two popups: the counts of likes received, fetched before the popup opens and again at each
 * new day, and a notice that closes when tapped.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Shows the likes received, and explains likes after the first one sent.</summary>
public sealed class LikeHandler(LikeModel model, IAppHandlers handlers) : AbstractHandler(handlers)
{
    public void OpenReceivedLikePopup() => OpenReceivedAsync().Forget(Gone);

    public void OpenFirstLikePopup() => OpenFirstAsync().Forget(Gone);

    async Task OpenReceivedAsync()
    {
        // After a failed fetch no popup opens, and the notice of new likes isn't removed.
        if (await model.GetReceivedLikeAsync() is not { } likes) return;
        var popup = await OpenAsync<ProfileLikeLayer>();
        Show(popup, likes);
        TimeUtility.GetNewDayObservable().Subscribe(_ => RenewAsync(popup).Forget(popup.Gone)).AddTo(popup);
        await UserModel.Notice.RemoveAsync(NoticeType.ReceivedLike);
    }

    /// <summary>Today's likes have become yesterday's.</summary>
    async Task RenewAsync(ProfileLikeLayer popup)
    {
        // Waiting ends when the popup is gone, so a late reply isn't shown on a closed popup. A
        // failed fetch leaves the earlier counts in place.
        if (await model.GetReceivedLikeAsync().WaitAsync(popup.Gone) is { } likes) Show(popup, likes);
    }

    static void Show(ProfileLikeLayer popup, ReceivedLikeReply likes) =>
        popup.Setup(new(likes.TotalLikeCount, likes.TodayLikeCount, likes.YesterdayLikeCount, likes.TotalLikeCountDiff));

    async Task OpenFirstAsync()
    {
        var popup = await OpenAsync<EmptyLayer>(LayerType.Front, SubLayerType.FirstLikePopupLayer);
        popup.SelectObservable.Subscribe(_ => popup.Close()).AddTo(popup);
    }
}
