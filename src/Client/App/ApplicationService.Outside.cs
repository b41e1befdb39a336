namespace Varnel.Ostrel;

// Links from outside the game come at any moment, and anybody may have written them.
partial class ApplicationService
{
    string outsideUrl = "";
    bool followsOutside;

    /// <summary>
    /// Follows a whole address, "name://jump/Pot/invite", as soon as the player is in the game and has a hand free: it never leads past the
    /// login or out of the tutorial. A later one takes its place, also where the player has already been asked.
    /// </summary>
    public async Task FollowFromOutsideAsync(string url)
    {
        outsideUrl = url;
        if (followsOutside) return;

        followsOutside = true;
        try
        {
            var path = await WaitForHandAsync();
            if (Parse(path).Scheme == null) return;
            if (!IsAtRest && DeepLinkResolver(path).Scheme != null && !await AskToLeaveAsync()) return;

            path = await WaitForHandAsync();
            // An open shop keeps its page, unless it is loaded anew.
            if (handlers.SceneHandler.CurrentScene == SceneType.Shop && DeepLinkResolver(path) is (SceneType.Shop, { } scheme))
            {
                handlers.TemporaryData.Add(TemporaryKey.SchemeParameter, scheme);
                handlers.SceneHandler.LoadScene(SceneType.Shop);
            }
            else RunDeepLink(outsideUrl);
        }
        finally
        {
            followsOutside = false;
        }
    }

    async Task<string> WaitForHandAsync()
    {
        await Wait.Until(() => DeepLinkReceiver.PathOf(outsideUrl) is not { } path || CanInterrupt(path));
        return DeepLinkReceiver.PathOf(outsideUrl) ?? "";
    }

    /// <summary>A link would close nothing that the player is busy with.</summary>
    bool IsAtRest => handlers.SceneHandler.CurrentScene is SceneType.Title or SceneType.Pot
        && !handlers.LayerHandler.HasAnySublayer(LayerType.Middle) && !handlers.LayerHandler.HasAnySublayer(LayerType.Front);

    bool CanInterrupt(string path)
    {
        var scene = handlers.SceneHandler.CurrentScene;
        if (handlers.SceneHandler.IsBetweenScenes || handlers.BackKeyIgnore || handlers.LayerHandler.AlreadyLoading()) return false;
        if (scene == SceneType.Title) return Parse(path).Scene == SceneType.Title;

        return IsPlayerLoaded() && handlers.UserModel.Tutorial.Completed && (linkedScenes.Contains(scene) || scene == SceneType.PotVisit);
    }

    async Task<bool> AskToLeaveAsync()
    {
        var popup = await handlers.LayerHandler.AddPopupLayer(LayerType.Front);
        return await popup.ConfirmLossAsync("リンクのページへ移動しますか？\n保存していない内容はなくなります", yes: "移動する", no: "キャンセル");
    }
}
