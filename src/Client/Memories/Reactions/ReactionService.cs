namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Reactions;

/// <summary>Opens the history of reactions, and the list of those who have reacted to one photo.</summary>
public sealed class ReactionService(
    IAppHandlers handlers, AlbumModel model, Action<string> openPhoto, Action<string> openProfile, Action<string> mycodeVisit)
    : AbstractHandler(handlers)
{
    AlbumReactionHistoryLayer? historyLayer;
    AlbumReactionListLayer? reactionListLayer;

    public void OpenHistory() => OpenHistoryAsync().Forget(Gone);

    /// <summary>Does nothing while the history is closed.</summary>
    public void ReloadHistory() => LoadHistoryAsync(more: false).Forget(Gone);

    public void OpenReactionList(string photoId, ReactionList reactions)
    {
        if (reactions.GetTotalCount() > 0) OpenReactionListAsync(photoId, reactions).Forget(Gone);
    }

    public void CloseListLayer() => reactionListLayer.Live()?.Close();

    async Task OpenHistoryAsync()
    {
        var layer = await OpenAsync<AlbumReactionHistoryLayer>();
        if (layer != historyLayer)
        {
            historyLayer = layer;
            layer.CategoryObservable.Subscribe(_ => ReloadHistory()).AddTo(layer);
            layer.MoreObservable.Subscribe(_ => LoadHistoryAsync(more: true).Forget(Gone)).AddTo(layer);
            layer.PhotoObservable.Subscribe(openPhoto).AddTo(layer);
            layer.ProfileObservable.Subscribe(openProfile).AddTo(layer);
        }

        // It may have lain open below, on its other tab.
        layer.Reset(AlbumReactionCategory.MyPhoto);
        await LoadHistoryAsync(more: false);
    }

    /// <summary>Without its first rows the history closes, so that it can be opened again.</summary>
    async Task LoadHistoryAsync(bool more)
    {
        if (historyLayer.Live() is not { CurrentCategory: var category } layer) return;

        var rows = await model.LoadReactionHistoryAsync(category, more);
        if (layer.Live() == null || layer.CurrentCategory != category) return;

        if (rows != null) layer.UpdateList(rows);
        else if (!layer.IsLoaded) layer.Close();
    }

    async Task OpenReactionListAsync(string photoId, ReactionList reactions)
    {
        // By way of a profile and its album, the list of another photo may still lie open below.
        reactionListLayer.Live()?.Close(force: true);
        var layer = await OpenAsync<AlbumReactionListLayer>();
        if (layer == reactionListLayer) return;

        reactionListLayer = layer;
        layer.MoreSubject.Subscribe(page => RequestDataAsync(layer, photoId, page.Type, page.Offset).Forget(Gone)).AddTo(layer);
        layer.ProfileSubject.Subscribe(user => openProfile(user.Mycode)).AddTo(layer);
        layer.VisitSubject.Where(user => !user.IsMe).Subscribe(user => mycodeVisit(user.Mycode)).AddTo(layer);
        layer.Setup(reactions);
    }

    async Task RequestDataAsync(AlbumReactionListLayer layer, string photoId, ReactionType type, int offset)
    {
        var reply = await model.GetPageReactionsAsync(photoId, type, offset);
        if (layer.Live() == null) return;

        if (reply != null)
            layer.UpdateReactionNum(type, reply.ReactionNumInfos.FirstOrDefault(count => count.Reaction == type)?.ReactionNum ?? 0);
        layer.AddData(
            type, offset, reply?.ReactionUserInfos.Select(user => new PeloraNoteReactionUserData(user)), reply?.NextOffset ?? 0);
    }
}
