namespace Varnel.Ostrel.Friends;

/// <summary>Shows the likes received, and explains likes after the first one sent.</summary>
public sealed class LikeHandler(LikeModel model, IAppHandlers handlers) : AbstractHandler(handlers)
{
    public void OpenReceivedLikePopup() => OpenReceivedAsync().Forget(Gone);

    public void OpenFirstLikePopup() => OpenFirstAsync().Forget(Gone);

    async Task OpenReceivedAsync()
    {
        if (await model.GetReceivedLikeAsync() is not { } likes) return;
        var popup = await OpenAsync<ProfileLikeLayer>();
        popup.Setup(new(likes.TotalLikeCount, likes.TodayLikeCount, likes.YesterdayLikeCount, likes.TotalLikeCountDiff));
        await UserModel.Notice.RemoveAsync(NoticeType.ReceivedLike);
    }

    async Task OpenFirstAsync()
    {
        var popup = await OpenAsync<EmptyLayer>(LayerType.Front, SubLayerType.FirstLikePopupLayer);
        popup.SelectObservable.Subscribe(_ => popup.Close()).AddTo(popup);
    }
}
