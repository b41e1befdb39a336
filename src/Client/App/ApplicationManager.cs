namespace Varnel.Ostrel;

using Corvel.Scene;
using Corvel.UI;
using Varnel.Ostrel.Billing;

/// <summary>The entry object: prepares the program, creates the services and relays the engine's events for the whole run.</summary>
public sealed class ApplicationManager : Component
{
    const double BackKeyInterval = 0.5;
    const float OpeningFade = 0.2f;

    [FromTemplate] Configuration configuration = null!;
    [FromTemplate] Node canvasRoot = null!;

    /// <summary>The logo, until the first scene has been built behind its white cover.</summary>
    [FromTemplate] Node opening = null!;
    [FromTemplate] Node openingGround = null!;

    [FromTemplate] Vector2 referenceResolution = new(Screen.Width, Screen.Height);
    [FromTemplate] LayerType[] safeAreaLayers = [];
    [FromTemplate]
    SubLayerType[] FixedSubLayers =
        [SubLayerType.Blackout, SubLayerType.Connecting, SubLayerType.Popup, SubLayerType.Toast, SubLayerType.Progress];
    [FromTemplate] NativeTextInlineIconSettings? nativeTextInlineIconSettings;
    [FromTemplate] LayerType tapEffectLayer = LayerType.System;
    [FromTemplate] Node? tapEffectPrefab = null;

    ApplicationOperator? appOperator;

    public static string BuildVersion { get; private set; } = "";
    public static string BuildKey { get; private set; } = "";
    public static string BuildBranch { get; private set; } = "";

    /// <summary>The game's services once they exist.</summary>
    public static IApplicationProvider? Provider { get; private set; }

    protected override void OnCreate() => DontDestroyObjectList.Add<ApplicationManager>(Node);

    protected override void OnStart() => StartAsync().Forget(Gone);

    protected override void OnUpdate()
    {
        if (appOperator == null) return;

        TimeUtility.Update();
        appOperator.UpdateProcess();
    }

    protected override void OnDestroy()
    {
        // Loading the first scene again makes a duplicate, which is destroyed before it starts.
        if (appOperator == null) return;

        appOperator.Dispose();
        appOperator = null;
        Provider = null;
    }

    async Task StartAsync()
    {
        Q7Debug.Initialize(false);
        Node.Get<VeskService>()?.Initialize(Q7Debug.Logger);
        PurchaseManager.Logger = Q7Debug.Logger;
        Loop.Fps = configuration.Fps;
        BuildVersion = configuration.BuildNo;
        BuildKey = configuration.BuildKey;
        BuildBranch = configuration.BuildBranch;

        if (await Bundle.Builtin.LoadAsync<SecureParameter>("Config/SecureParameter") is not { } secure)
        {
            // Without its password no store can be opened, and an empty window would tell nobody why.
            Log.Error("Config/SecureParameter is missing: the game's stores have no password");
            Device.Fail();
            return;
        }

        appOperator = new(Node, Device.Quit, configuration, secure.Password, new SceneHandler<IApplicationProvider>(Q7Debug.Logger), new()
        {
            Parent = canvasRoot,
            DefaultResolution = referenceResolution,
            SafeAreaLayers = safeAreaLayers,
            FixedSubLayers = FixedSubLayers,
            InlineIconSettings = nativeTextInlineIconSettings,
            TapEffectLayer = tapEffectLayer,
            TapEffect = tapEffectPrefab,
        });
        Provider = appOperator;
        Listen();

        var first = configuration.DefaultSceneType == SceneType.Unknown ? SceneType.Start : configuration.DefaultSceneType;
        (string, object)[] args = configuration.IsServerNew ? [("shouldActiveLogin", true)] : [];
        appOperator.SceneHandler.LoadScene(first, new SceneLoadParam(0, OpeningFade, Color.White, useLayer: false), args);
        await appOperator.SceneHandler.LoadingObservable.SkipWhile(loading => !loading).FirstAsync(loading => !loading, Gone);

        // The title has the same logo at the same place. This one stays until that has come: a fading logo shows its letters' layers.
        openingGround.Active = false;
        await Wait.Until(() => !appOperator.LayerHandler.ExistsCurtain(), Gone);
        opening.Destroy();
    }

    void Listen()
    {
        var lastBack = double.NegativeInfinity;
        Device.BackPressed.Subscribe(_ =>
        {
            if (Time.Real - lastBack < BackKeyInterval) return;

            lastBack = Time.Real;
            appOperator?.OnBack();
        }).AddTo(this);
        Device.Focused.Subscribe(_ => ChangeFocus(true)).AddTo(this);
        Device.Paused.Subscribe(_ => ChangeFocus(false)).AddTo(this);
        Device.LowMemory.Subscribe(_ => FreeAsync().Forget()).AddTo(this);
    }

    /// <summary>A window without the focus counts as a program that rests.</summary>
    void ChangeFocus(bool focus)
    {
        appOperator?.ApplicationFocus(focus);
        appOperator?.ApplicationPause(!focus);
    }

    static async Task FreeAsync()
    {
        await Bundle.FreeUnusedAsync();
        GC.Collect();
    }
}
