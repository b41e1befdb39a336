/*
 * Keeps scene requests in a single slot and works them off in a loop. LoadScene only fills
 * nextSceneTransition; CheckSceneTransition starts SwitchAsync, which empties the slot and awaits
 * LoadSceneAsyncInternal for each request it finds. That method brings in the cover, then hands
 * SwitchingTask and FadeoutAsync to the wrapped handler as callbacks that publish the new scene
 * and lift the cover. Both look at the slot again, so a waiting request shortens their work. While
 * loadingProperty is true, no new SwitchAsync starts.
 */
namespace Varnel.Ostrel;

using Corvel.Scene;
using Varnel.Ostrel.Master;

/// <summary>Leads from one scene to the next behind a cover, one switch at a time.</summary>
public sealed class SceneHandler(
    SceneHandler<IApplicationProvider> handler, ILoadingLayerHandler loadingLayer, Func<IApplicationProvider> getProvider,
    Func<ITipsMasterHolder> getTips) : ISceneHandler
{
    readonly Property<SceneType> sceneProperty = new(SceneType.Unknown);
    readonly Property<bool> loadingProperty = new(false);
    (SceneType Type, SceneLoadParam Param, (string Key, object Value)[] Args)? nextSceneTransition;
    int lastTipsId;
    /// <summary>
    /// switching spans the whole loop in SwitchAsync, fades included; indicating means that an
    /// indicator opened here has yet to be closed.
    /// </summary>
    bool switching, indicating;

    /// <summary>A flow that still runs must not lead elsewhere than the player has been told.</summary>
    bool isForced;

    public SceneType CurrentScene => sceneProperty.Value;
    public SceneType BeforeScene { get; private set; }
    public bool IsBetweenScenes { get; private set; }

    /// <summary>Publishes the present scene, then each change.</summary>
    public Observable<SceneType> ChangedObservable => sceneProperty;

    public Observable<bool> LoadingObservable => loadingProperty;

    public void LoadScene(SceneType type, params (string Key, object Value)[] args) =>
        LoadScene(type, SceneLoadParam.DefaultLoadParam, args);

    public void LoadScene(SceneType type, SceneLoadParam param, params (string Key, object Value)[] args)
    {
        // Dropped while a forced request waits; SwitchAsync lifts this as it takes that request
        // from the slot.
        if (!isForced) nextSceneTransition = (type, param, args);
    }

    /// <summary>The way out of any state, also of a switch that has failed.</summary>
    public void ForceLoadScene(SceneType type, params (string Key, object Value)[] args)
    {
        loadingLayer.ClearLoading();
        indicating = false;
        // CheckSceneTransition would otherwise stay blocked, since a switch that failed during its
        // load leaves this true.
        loadingProperty.OnNext(false);
        nextSceneTransition = (type, SceneLoadParam.DefaultLoadParam, args);
        isForced = true;
    }

    public void LoadBeforeScene(params (string Key, object Value)[] args) => LoadBeforeScene(SceneLoadParam.DefaultLoadParam, args);

    public void LoadBeforeScene(SceneLoadParam param, params (string Key, object Value)[] args)
    {
        // Goes one step back, not through a history: after Title to Pot it asks for Title, and
        // once there BeforeScene is Pot. Does nothing while BeforeScene is Unknown, as in the
        // first scene.
        if (BeforeScene != SceneType.Unknown) LoadScene(BeforeScene, param, args);
    }

    /// <summary>Starts what was asked for. Called in each frame.</summary>
    public void CheckSceneTransition()
    {
        if (!switching && !loadingProperty.Value && nextSceneTransition != null) SwitchAsync().Forget();
    }

    public Task AddSceneAsync(SceneType type, params (string Key, object Value)[] args) => AddSceneAsync(type.ToJpnName(), args);
    public Task AddSceneAsync(string sceneName, params (string Key, object Value)[] args) =>
        handler.AddAsync(sceneName, getProvider(), args);
    public Task UnloadSceneAsync(SceneType type) => UnloadSceneAsync(type.ToJpnName());
    public Task UnloadSceneAsync(string sceneName) => handler.UnloadAsync(sceneName);
    public T? FindAdditiveScene<T>() where T : class => handler.AdditiveScenes.FirstOrDefault(scene => scene is T) as T;

    public bool ExistAdditiveScene(SceneType type) => handler.AdditiveScenes.Any(scene => scene.SceneName == type.ToJpnName());

    public bool OnBack() => handler.OnBack();
    public void ApplicationPause(bool pause) => handler.ApplicationPause(pause);
    public void ApplicationFocus(AppFocusType type) => handler.ApplicationFocus(type);
    public void SchemeAction(string scheme) => handler.SchemeAction(scheme);

    /// <summary>Requests that come meanwhile follow under the same cover.</summary>
    async Task SwitchAsync()
    {
        switching = true;
        try
        {
            while (nextSceneTransition is var (type, param, args))
            {
                // Emptied before the load, so that whatever is found here later is a newer
                // request.
                nextSceneTransition = null;
                isForced = false;
                await LoadSceneAsyncInternal(type, param, args);
            }
        }
        catch (Exception dropped) when (dropped is OperationCanceledException or GrpcClientException { IsDropped: true })
        {
            // Other flows may end silently; this one would leave the player under the cover.
            if (Loop.IsRunning) throw new InvalidOperationException($"The switch to {CurrentScene} was cancelled", dropped);
        }
        finally
        {
            switching = false;
            // A failed switch holds back all others until one is forced, unless that has already happened.
            if (nextSceneTransition != null) loadingProperty.Value = false;
        }
    }

    async Task LoadSceneAsyncInternal(SceneType sceneType, SceneLoadParam param, (string Key, object Value)[] args)
    {
        IsBetweenScenes = true;
        // Asked before this switch adds its own curtain; if one already hangs, the fade-in is
        // skipped.
        var exists = loadingLayer.ExistsCurtain();
        var fade = await loadingLayer.AddCurtainAsync();
        // CurrentScene is still the scene being left. The pattern covers both names: Title to Pot
        // and LoginBonus to Pot give true, Title to LoginBonus gives false.
        var isTips = sceneType == SceneType.Pot && CurrentScene is SceneType.Title or SceneType.LoginBonus;
        if (!exists)
        {
            var tip = isTips ? getTips().ChoiceTips(lastTipsId) : null;
            lastTipsId = tip?.Id ?? lastTipsId;
            await fade.FadeInWithTips(tip, param.Color, param.InType, param.InDuration);
        }
        // An indicator left open by the switch before is kept, not opened twice.
        if (param.UseLayer && !indicating)
        {
            if (!exists && isTips) loadingLayer.SetMini();
            await loadingLayer.OpenLoadingAsync();
            indicating = true;
        }

        loadingProperty.Value = true;
        // Has to precede LoadAsync, whose SwitchingTask overwrites CurrentScene and reads
        // BeforeScene.
        BeforeScene = CurrentScene;
        await loadingLayer.RemoveSceneLayer();
        await handler.LoadAsync(sceneType.ToJpnName(), getProvider(), () => SwitchingTask(sceneType), FadeoutAsync, args);

        async Task FadeoutAsync()
        {
            // Another request waits: cover, indicator and loading flag stay as they are, and the
            // loop in SwitchAsync goes on with it.
            if (nextSceneTransition != null) return;

            // Goes by indicating, not by param.UseLayer, as an earlier switch in the loop may have
            // opened the indicator.
            if (indicating) loadingLayer.CloseLoading();
            indicating = false;
            // After LoginBonus it stays true until a later switch ends in another scene.
            IsBetweenScenes = sceneType == SceneType.LoginBonus;
            loadingProperty.Value = false;
            await fade.FadeOut(param.Color, param.OutType, param.OutDuration);
        }
    }

    async Task SwitchingTask(SceneType type)
    {
        sceneProperty.Value = type;
        if (BeforeScene == SceneType.Title) WarmUp.Shaders();
        // With a request waiting, the decision to free passes to the next switch, which comes
        // through here with its own type.
        if (type is SceneType.Unknown or SceneType.Start or SceneType.Tutorial || nextSceneTransition != null) return;

        await Bundle.FreeUnusedAsync();
    }
}
