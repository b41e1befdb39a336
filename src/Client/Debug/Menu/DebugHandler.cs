/*
 * Opens a debug dialog when three fingers rest on the screen, and connects it to the running
 * game's scenes. Create makes a node that outlives scene changes, and Initialize stores the game's
 * services and subscribes to scene and log events; OnDestroy undoes those subscriptions. Each
 * frame OnUpdate watches the fingers and refreshes the environment overlay if it is shown. The
 * dialog and the overlay can disappear on their own, so code reads them through Live before use.
 */
namespace Varnel.Ostrel.Develop;

using Corvel.Develop;
using Corvel.Scene;

/// <summary>The developer's menu, which three resting fingers open. The game never makes one; <see cref="Create"/> does.</summary>
public sealed partial class DebugHandler : Component, IDisposable
{
    /// <summary>
    /// HoldTime is compared with differences of Time.Now; MostTimeScale limits SetTimeScale only.
    /// </summary>
    const double HoldTime = 0.5, MostTimeScale = 5;

    readonly string[] IgnoreDebugKeyList = [];
    /// <summary>
    /// Kept in a field besides the list of contents, because OnUpdate has to advance it every frame
    /// while the overlay is shown.
    /// </summary>
    readonly FrameCount frameCount = new();

    IApplicationProvider appOperator = null!;
    SceneHandler<IApplicationProvider> sceneHandler = null!;
    IContent<string>[] environmentContetns = [];
    Label? environment;
    DebugDialog? dialog;
    bool disposed;

    /// <summary>When the three fingers came down; null while they are up, endless once they have opened the dialog.</summary>
    double? heldSince;

    LayerHandler Layers => appOperator.LayerHandler;

    /// <summary>Adds the menu to a running game, until its end.</summary>
    public static DebugHandler Create(ApplicationOperator app)
    {
        var handler = new Node(nameof(DebugHandler)).Add<DebugHandler>();
        handler.Node.KeepAcrossScenes();
        handler.Initialize(ApplicationManager.BuildVersion, app, app.SceneSwitcher);
        return handler;
    }

    /// <summary>
    /// Limits the scale to 0 to 5: 7 becomes 5 and -1 becomes 0.
    /// </summary>
    public static void SetTimeScale(float scale) => Time.Scale = Math.Clamp(scale, 0, MostTimeScale);

    /// <summary>
    /// Prefers the three-finger point and falls back to the first current touch.
    /// </summary>
    public static Vector2 GetInputPosition() => Touches.Three ?? Touches.Now.FirstOrDefault().Point;

    /// <summary>
    /// Must run before the first frame's finger check can open a dialog, since Layers and the scene
    /// events rely on these fields. Run it once: a second call would subscribe the handlers again.
    /// </summary>
    public void Initialize(string buildNo, IApplicationProvider appOperator, SceneHandler<IApplicationProvider> sceneHandler)
    {
        this.appOperator = appOperator;
        this.sceneHandler = sceneHandler;
        Layers.AddDebugLayer();
        sceneHandler.OnLoadScene += OnLoadScene;
        sceneHandler.OnUnloadScene += OnUnloadScene;
        // The overlay prints one line per entry, in this order.
        environmentContetns =
        [
            new StringContent(buildNo), new StringContent(new GraphicsDviceType().GetValue()), frameCount,
            new SystemMemory(), new UsedMemory(), new GCCount(), new UserTime(),
        ];
        Log.Received += PostLogMessage;
    }

    /// <summary>Stops recording the log. The menu goes on working.</summary>
    public void Dispose() => disposed = true;

    /// <summary>An open dialog stays where it is, and asks the scenes for their rows again.</summary>
    public void OpenDialog(Vector2 position) => OpenDialogAsync(position).Forget(Gone);

    public void TransitionDebugScene(SceneType sceneType)
    {
        var scenes = appOperator.SceneHandler;
        // Does nothing in the Start and Title scenes; elsewhere the scene is loaded with a "debug"
        // argument set to true.
        if (scenes.CurrentScene is not (SceneType.Start or SceneType.Title)) scenes.LoadScene(sceneType, ("debug", true));
    }

    public void OnReviewViewReset() => appOperator.UserModel.Tutorial.ResetReviewConditions();

    protected override void OnUpdate()
    {
        WatchFingers();
        if (environment.Live() is not { } label) return;

        frameCount.Update();
        label.Text = string.Join('\n', environmentContetns.Select(line => line.GetValue()));
    }

    protected override void OnDestroy()
    {
        Log.Received -= PostLogMessage;
        // The handler is null if the component is destroyed before Initialize ran, hence the
        // conditional access.
        sceneHandler?.OnLoadScene -= OnLoadScene;
        sceneHandler?.OnUnloadScene -= OnUnloadScene;
    }

    void WatchFingers()
    {
        heldSince = Touches.Three == null ? null : heldSince ?? Time.Now;
        // Written as a negation so that null also returns, since a comparison with null is false.
        // With fingers down at 10.0, 10.3 returns and 10.5 goes on.
        if (!(Time.Now - heldSince >= HoldTime)) return;

        // Now minus infinity never reaches HoldTime, so the dialog opens once per hold; lifting a
        // finger resets the field to null.
        heldSince = double.PositiveInfinity;
        OpenDialog(GetInputPosition());
    }

    async Task OpenDialogAsync(Vector2 position)
    {
        // A dialog that is already closing counts as gone, and a new one is opened in its place.
        if (dialog.Live() is not { IsClosing: false })
        {
            dialog = await Layers.OpenAsync<DebugDialog>();
            dialog.Initialize("debug", position, IgnoreDebugKeyList);
        }

        // The scope marks the fixed menu as rows to keep. Scene rows are added below, outside it,
        // so that Clear can remove them.
        using (dialog!.ForceAddScope()) AddMainContents(dialog.Main);
        if (sceneHandler.CurrentScene is not { } current) return;

        // Scenes loaded before the dialog opened raised their event without it, so each is offered
        // the dialog now, the current one first.
        foreach (var scene in sceneHandler.AdditiveScenes.Prepend(current)) OnLoadScene(scene);
    }

    async Task ToggleEnvironmentAsync()
    {
        var template = await Bundle.Builtin.LoadAsync<Node>("Debug/UI/DebugEnvironment");
        // Checked after the load, with no further await before the field is set, so a second press
        // during loading sees the first one's overlay.
        if (environment.Live() is { } shown)
        {
            shown.Node.Parent!.Destroy();
            return;
        }

        // Beside the layer's screens, whose order is the stack's business.
        var overlay = (Box)template!.Clone(Layers.GetLayerCanvasTransform(LayerType.Debug)!.Above<Canvas>()!.Node);
        overlay.Shift -= new Vector2(0, Layers.SafeAreaSize.Top);
        // Setting the field starts the refresh in OnUpdate.
        environment = overlay.Below<Label>()[0];
    }

    void OnLoadScene(AbstractScene<IApplicationProvider> scene)
    {
        // Scenes that are not of this game's AbstractScene type are passed over.
        if (dialog.Live() is { } open) (scene as AbstractScene)?.OpenDebugDialog(open);
    }

    void OnUnloadScene(AbstractScene<IApplicationProvider> scene)
    {
        // Removes sub pages and scene rows before the scene itself is told to unload.
        dialog.Live()?.Clear();
        (scene as AbstractScene)?.DebugUnload();
    }
}
