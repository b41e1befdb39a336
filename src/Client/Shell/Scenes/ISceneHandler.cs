namespace Varnel.Ostrel;

/// <summary>Changes scenes.</summary>
public interface ISceneHandler
{
    SceneType CurrentScene { get; }

    /// <summary>Where the player came from.</summary>
    SceneType BeforeScene { get; }

    /// <summary>A scene is being left, and the next hasn't loaded yet. The login boards are part of the way to the room.</summary>
    bool IsBetweenScenes { get; }

    /// <summary>True from the start of a load until the cover goes.</summary>
    Observable<bool> LoadingObservable { get; }

    /// <summary>Asks for a scene. Of several requests the last one counts.</summary>
    void LoadScene(SceneType type, params (string Key, object Value)[] args);

    void LoadScene(SceneType type, SceneLoadParam param, params (string Key, object Value)[] args);

    Task AddSceneAsync(SceneType type, params (string Key, object Value)[] args);
    Task AddSceneAsync(string sceneName, params (string Key, object Value)[] args);
    Task UnloadSceneAsync(SceneType type);
    Task UnloadSceneAsync(string sceneName);
    bool ExistAdditiveScene(SceneType type);
    T? FindAdditiveScene<T>() where T : class;

    /// <summary>Hands a link's action to the scenes.</summary>
    void SchemeAction(string scheme);
}
