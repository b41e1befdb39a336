namespace Corvel.Scene;

using System.Diagnostics;

/// <summary>
/// Switches scenes: one is the current one, others can be added to it. What the player sees meanwhile is up to the caller.
/// </summary>
public sealed class SceneHandler<T>(ILogger logger)
{
    readonly List<AbstractScene<T>> additiveScenes = [];
    readonly Stopwatch stopwatch = new();
    bool isLoading;
    int switches;

    /// <summary>A scene is about to be opened, or has just been if it was added.</summary>
    public event Action<AbstractScene<T>>? OnLoadScene;

    /// <summary>A scene has been left and will vanish.</summary>
    public event Action<AbstractScene<T>>? OnUnloadScene;

    public AbstractScene<T>? CurrentScene { get; private set; }
    public IReadOnlyList<AbstractScene<T>> AdditiveScenes => additiveScenes;

    IEnumerable<AbstractScene<T>> All => CurrentScene == null ? additiveScenes : additiveScenes.Prepend(CurrentScene);

    /// <summary>Leaves all scenes for another one. The current scene's own name begins that scene anew.</summary>
    /// <param name="switchingTask">Runs while the old scene has gone and the new one hasn't begun.</param>
    /// <param name="fadeoutTask">Runs once the new scene has loaded.</param>
    public async Task LoadAsync(
        string sceneName, T param, Func<Task> switchingTask, Func<Task> fadeoutTask, params (string Key, object Value)[] args)
    {
        stopwatch.Restart();
        await LeaveAsync();

        isLoading = true;
        try
        {
            var next = CurrentScene;
            if (next?.SceneName != sceneName)
            {
                next = (await Scenes.LoadAsync(sceneName)).Get<AbstractScene<T>>();
                CurrentScene = null;
            }
            switches++;
            additiveScenes.RemoveAll(static scene => scene.Live() == null);
            await switchingTask();
            if (next != null)
            {
                CurrentScene = next;
                await LoadScene(next, sceneName, param, stopwatch, args);
                logger.Log($"loaded {sceneName} => {stopwatch.ElapsedMilliseconds}");
            }
            await fadeoutTask();
        }
        finally
        {
            isLoading = false;
        }
        // The end of the program ends the fade, too, and then nobody arrives any more.
        if (CurrentScene == null || !Loop.IsRunning) return;

        var opened = All.Where(scene => scene.IsLoaded).ToArray();
        foreach (var scene in opened) OnLoadScene?.Invoke(scene);
        foreach (var scene in opened) scene.OpenInternal();
        stopwatch.Stop();
    }

    /// <summary>
    /// Adds a scene. One added during a switch is opened with the new current scene; one that the last scene still waited for is dropped.
    /// </summary>
    public async Task AddAsync(string sceneName, T param, params (string Key, object Value)[] args)
    {
        var before = switches;
        var root = await Scenes.LoadAsync(sceneName, add: true);
        if (switches != before) await Scenes.UnloadAsync(sceneName);
        if (root.Live()?.Get<AbstractScene<T>>() is not { } scene) return;

        additiveScenes.Add(scene);
        await LoadScene(scene, sceneName, param, stopwatch, args);
        if (!isLoading)
        {
            scene.OpenInternal();
            OnLoadScene?.Invoke(scene);
        }
        logger.Log($"loaded {sceneName}");
    }

    /// <summary>Ends an added scene. It is unloaded even if its own hook fails.</summary>
    public async Task UnloadAsync(string sceneName)
    {
        if (CurrentScene?.SceneName == sceneName)
        {
            logger.LogWarning("", "can not unload current scene.");
            return;
        }

        var scene = additiveScenes.Find(scene => scene.SceneName == sceneName);
        try
        {
            if (scene != null) await UnloadScene(scene);
        }
        finally
        {
            if (scene != null) additiveScenes.Remove(scene);
            await Scenes.UnloadAsync(sceneName);
        }
    }

    /// <summary>Gives the back key to the current scene; false when there is none.</summary>
    public bool OnBack()
    {
        CurrentScene?.OnBackInternal();
        return CurrentScene != null;
    }

    public void ApplicationPause(bool pause)
    {
        foreach (var scene in All.ToArray()) scene.ApplicationPauseInternal(pause);
    }

    public void ApplicationFocus(AppFocusType type)
    {
        foreach (var scene in All.ToArray()) scene.ApplicationFocusInternal(type);
    }

    public void SchemeAction(string scheme)
    {
        foreach (var scene in All.ToArray()) scene.SchemeActionInternal(scheme);
    }

    /// <summary>Whatever fails here is logged: it must not keep the player in the old scene.</summary>
    async Task LeaveAsync()
    {
        foreach (var scene in additiveScenes.AsEnumerable().Reverse().ToArray()) await Logged(UnloadAsync(scene.SceneName));
        if (CurrentScene != null) await Logged(UnloadScene(CurrentScene));

        async Task Logged(Task step)
        {
            try
            {
                await step;
            }
            catch (Exception error) when (Loop.IsRunning)
            {
                logger.LogException(error);
            }
        }
    }

    async Task UnloadScene(AbstractScene<T> scene)
    {
        await scene.UnloadInternal();
        OnUnloadScene?.Invoke(scene);
    }

    static async Task LoadScene(AbstractScene<T> scene, string sceneName, T param, Stopwatch sw, (string Key, object Value)[] args)
    {
        scene.SceneName = sceneName;
        scene.SetParameterInternal(sw, param);
        await scene.LoadInternal(args);
        scene.IsLoaded = true;
    }
}
