/*
 * Implements the handler interfaces with little more than the state of an Online, so that
 * ApplicationService can be tested without the real operator. Most properties pass on what Online
 * holds. Scene changes are only written to online.Scene, and members that throw mark paths these
 * tests aren't meant to take.
 */
namespace Client.Tests.App;

using Client.Tests.Net;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Master;

/// <summary>The shared services on a phone that is online, without scenes, downloads or sound.</summary>
sealed class OnlineApp : IAppHandlers, ISceneHandler, IDisposable
{
    /// <summary>
    /// Belongs to the caller, who must dispose it after this object.
    /// </summary>
    readonly Online online;

    public OnlineApp(Online online)
    {
        this.online = online;
        // Built here and not in an initializer because it needs this object; online is set first,
        // as the properties read it. Asset and sound are null, so only paths that use neither can
        // be tested.
        Service = new(this, asset: null!, sound: null!);
    }

    public bool BackKeyIgnore { get; set; }
    public bool ReturnsToTitle => false;
    public ISceneHandler SceneHandler => this;
    /// <summary>
    /// Initialized before the constructor's body runs, but after the caller has made the Online.
    /// </summary>
    public LayerHandler LayerHandler { get; } = new(new() { Parent = new("layers"), DefaultResolution = new(Screen.Width, Screen.Height) });
    public INetworkHandler Network => online.Network;
    public IUserModel UserModel => online.User;
    public UserPrefs LocalData => online.Prefs;
    public TemporaryData TemporaryData => online.TemporaryData;
    public MasterHandler Master => online.Master;
    public ApplicationService Service { get; }
    /// <summary>
    /// Reads what LoadScene writes, so a load takes effect at once, without a transition, and its
    /// arguments are dropped.
    /// </summary>
    public SceneType CurrentScene => online.Scene;
    public SceneType BeforeScene => throw new NotSupportedException();
    public bool IsBetweenScenes => false;
    public Observable<bool> LoadingObservable => throw new NotSupportedException();

    public void Dispose() => Service.Dispose();

    public void LoadScene(SceneType type, params (string Key, object Value)[] args) => online.Scene = type;
    public void LoadScene(SceneType type, SceneLoadParam param, params (string Key, object Value)[] args) => online.Scene = type;
    public Task AddSceneAsync(SceneType type, params (string Key, object Value)[] args) => throw new NotSupportedException();
    public Task AddSceneAsync(string sceneName, params (string Key, object Value)[] args) => throw new NotSupportedException();
    public Task UnloadSceneAsync(SceneType type) => throw new NotSupportedException();
    public Task UnloadSceneAsync(string sceneName) => throw new NotSupportedException();
    /// <summary>
    /// Agrees with FindAdditiveScene, which finds none: scenes can't be added here.
    /// </summary>
    public bool ExistAdditiveScene(SceneType type) => false;

    public T? FindAdditiveScene<T>() where T : class => null;
    public void SchemeAction(string scheme) => throw new NotSupportedException();
}
