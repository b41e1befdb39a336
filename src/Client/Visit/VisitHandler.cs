namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using TutorialClient = Varnel.Ostrel.Proto.Tutorial.Tutorial.TutorialClient;

/// <summary>
/// The one way into another player's room or stall. For a room it asks the server, and loads the visit scene with the reply.
/// </summary>
/// <param name="mayLeaveAsync">False if the player stays, for the sake of unsaved work on the screens that a visit closes.</param>
public sealed class VisitHandler(IAppHandlers handlers, Func<Task<bool>>? mayLeaveAsync = null) : AbstractHandler(handlers)
{
    const string NoGrowerCode = "VisitorTreeNotFound";

    static readonly SceneLoadParam Fade = new(duration: 0.5f, FadeType.Out, FadeType.In);

    /// <summary>Of the visit on screen; on the way into a new one still of the last. It lasts for the session.</summary>
    public VisitType VisitType
    {
        get => TemporaryData.Get(TemporaryKey.VisitType, VisitType.None);
        private set => TemporaryData.Add(TemporaryKey.VisitType, value);
    }

    public void RandomVisit() => NextVisit(VisitType.Random);

    /// <summary>False if the player stays, or the server names no room.</summary>
    public Task<bool> RandomVisitAsync() => EnterAsync(LoadRandomVisitAsync, VisitType.Random, treeId: null);

    public void FriendVisit() => NextVisit(VisitType.Friend);

    public void ReturnVisit() => NextVisit(VisitType.Return);

    public void NextVisit() => NextVisit(VisitType);

    /// <summary>The server chooses the room.</summary>
    /// <param name="openNote">What the player is offered when no friend grows the tree.</param>
    public void NextVisit(VisitType visitType, string? treeId = null, Action? openNote = null)
    {
        Func<Task<VisitorHomeReply?>>? loadAsync = visitType switch
        {
            VisitType.None => () => LoadVisitAsync(mycode: ""),
            VisitType.Random => LoadRandomVisitAsync,
            VisitType.Return => () => LoadReturnVisitAsync(mycode: "", visitTime: 0),
            VisitType.Friend => () => LoadFriendVisitAsync(mycode: ""),
            VisitType.TreeFriend => () => LoadTreeFriendVisitAsync(treeId ?? "", openNote),
            _ => null,
        };
        if (loadAsync != null) EnterAsync(loadAsync, visitType, treeId).Forget(Gone);
    }

    /// <param name="visitTime">Of the visit that is returned.</param>
    public void MycodeVisit(string mycode, long visitTime, VisitType visitType, string? treeId = null) =>
        EnterAsync(() => visitType switch
        {
            VisitType.Return => LoadReturnVisitAsync(mycode, visitTime),
            VisitType.Friend => LoadFriendVisitAsync(mycode),
            _ => LoadVisitAsync(mycode),
        }, visitType, treeId).Forget(Gone);

    public void VisitFleaMarketStore(string mycode, bool isFriend) => EnterStoreAsync(mycode, isFriend).Forget(Gone);

    Task<bool> MayLeaveAsync() => mayLeaveAsync?.Invoke() ?? Task.FromResult(true);

    async Task EnterStoreAsync(string mycode, bool isFriend)
    {
        if (!await MayLeaveAsync()) return;

        TemporaryData.Add(TemporaryKey.SchemeParameter, $"mycode={mycode},visit={(isFriend ? "friend" : "random")}");
        SceneHandler.LoadScene(SceneType.FleaMarket);
    }

    async Task<bool> EnterAsync(Func<Task<VisitorHomeReply?>> loadAsync, VisitType visitType, string? treeId)
    {
        if (!await MayLeaveAsync() || await loadAsync().WaitAsync(Gone) is not { } home) return false;

        VisitType = visitType;
        (string, object) room = (PotVisitScene.VisitArgument, home);
        SceneHandler.LoadScene(SceneType.PotVisit, Fade, treeId == null ? [room] : [room, (PotVisitScene.TreeArgument, treeId)]);
        return true;
    }

    /// <summary>The first from the own room leads to a stranger whose tree bears fruit, and is guided.</summary>
    async Task<VisitorHomeReply?> LoadRandomVisitAsync()
    {
        if (SceneHandler.CurrentScene != SceneType.Pot || UserModel.Tutorial.IsCompleted(TutorialFlag.FirstTutorialRandomVisit))
            return await LoadVisitAsync(mycode: "");

        var host = await Network.TryCallAsync(to => new TutorialClient(to).GetTutorialVisitorMycodeAsync(new() { Phase = 2 }));
        if (host == null || await LoadVisitAsync(host.Mycode) is not { } home) return null;

        TemporaryData.Add(TemporaryKey.FirstRandomTutorial, true);
        return home;
    }

    Task<VisitorHomeReply?> LoadVisitAsync(string mycode) =>
        Network.TryCallAsync(to => new Visitor.VisitorClient(to).GetVisitorHomeAsync(new() { Mycode = mycode }));

    Task<VisitorHomeReply?> LoadReturnVisitAsync(string mycode, long visitTime)
    {
        var request = new ReturnVisitorHomeParam { Mycode = mycode, ReturnStartTime = visitTime };
        return Network.TryCallAsync(to => new Visitor.VisitorClient(to).GetReturnVisitorHomeAsync(request));
    }

    Task<VisitorHomeReply?> LoadFriendVisitAsync(string mycode)
    {
        var request = new FriendVisitorHomeParam
        {
            Mycode = mycode,
            OrderParam = FriendOrderParam.Parser.ParseFrom(LocalData.GetValue<byte[]>(LocalSaveKey.FriendOrderParam, [])),
            FilterParam = GetFriendFilterParam(ofTreeList: false),
        };
        return Network.TryCallAsync(to => new Visitor.VisitorClient(to).GetFriendVisitorHomeV2Async(request));
    }

    async Task<VisitorHomeReply?> LoadTreeFriendVisitAsync(string treeId, Action? openNote)
    {
        var filter = GetFriendFilterParam(ofTreeList: VisitType == VisitType.TreeFriend);
        var request = new FriendVisitorHomeParam { OrderParam = new(), FilterParam = filter };
        request.FilterParam.CoordeTreeFilterId = treeId;
        try
        {
            return await Network.CallAsync(
                to => new Visitor.VisitorClient(to).GetFriendVisitorHomeV2Async(request), notifyRule: NetworkErrorNotifyRule.Ignore);
        }
        catch (GrpcClientException refusal) when (refusal is { IsDropped: false, IsShown: false })
        {
            if (refusal.StatusMessage != NoGrowerCode)
            {
                await NotifyAsync(title: "", refusal.Message, face: PopupFace.Worried);
                return null;
            }

            var popup = await OpenAsync<PopupLayer>(LayerType.Middle);
            popup.SetupNotify(title: "", "お出かけ先はありません。\nペローラノートで木の実を探してみましょう", "ペローラノートへ", confirmed =>
            {
                if (confirmed) openNote?.Invoke();
            });
            return null;
        }
    }

    /// <summary>The filter that the player has last set on the list of friends, or on that of a tree.</summary>
    FriendFilterParam GetFriendFilterParam(bool ofTreeList)
    {
        var stored = ofTreeList
            ? LocalData.GetValue<byte[]>(LocalSaveKey.FriendTreeFilterParam, null)
            : TemporaryData.Get<byte[]>(TemporaryKey.FriendFilterParam) ?? LocalData.GetValue<byte[]>(LocalSaveKey.FriendFilterParam, null);
        return stored == null ? FriendDefines.NoneFilterParam : FriendFilterParam.Parser.ParseFrom(stored);
    }
}
