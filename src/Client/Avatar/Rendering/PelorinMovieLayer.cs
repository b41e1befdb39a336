namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;

/// <summary>A short movie in which the player's two avatars act. Its timeline moves them by the tracks "Pelorin1" and "Pelorin2".</summary>
public class PelorinMovieLayer : AbstractSubLayer
{
    const int ClipPlane = 10;
    const double HoldSeconds = 0.1;

    /// <summary>Where one avatar stands, counted from the picture's middle.</summary>
    public sealed class PelorinSetting
    {
        [FromTemplate] public Vector2 pos;
        [FromTemplate] public float scale = 1;
        [FromTemplate] public AvorinDef.Direction dir;
    }

    [FromTemplate] protected Timeline? director;
    [FromTemplate] NotifyMakerReceiver? signalReceiver;
    [FromTemplate] Picture? rawImage;

    /// <summary>Below the avatars' places.</summary>
    [FromTemplate] protected Node? shadows;
    [FromTemplate] protected List<PelorinSetting> pelorinSettings = [];
    [FromTemplate] protected float avorinOrthographicSize = 6;
    [FromTemplate] bool useRawImageSizeForRenderTexture;
    [FromTemplate] Vector2 avorinRenderTextureSize = new(Screen.Width, Screen.Height);

    Action<string>? onReceiveSignal;
    AvorinRawRenderer? rawRenderer;

    public IReadOnlyList<Avorin> Avorins { get; set; } = [];

    public Task SetupMyAvorin(IReadOnlyList<Coordinate> coordinates) => SetupMyAvorin(coordinates, pelorinSettings, renderOrders: null);

    /// <summary>Builds and binds the avatars, which show from <see cref="Play"/> on. A movie closed meanwhile gets none.</summary>
    public async Task SetupMyAvorin(
        IReadOnlyList<Coordinate> coordinates, IReadOnlyList<PelorinSetting> settings, IReadOnlyList<int>? renderOrders)
    {
        if (rawImage == null || IsClosing) return;

        rawImage.Node.Active = false;
        var size = useRawImageSizeForRenderTexture ? rawImage.Box.Rect.Size : avorinRenderTextureSize;
        rawRenderer ??= new AvorinRawRenderer(avorinOrthographicSize, size, ClipPlane).AddTo(this);
        rawImage.Source = rawRenderer.Texture;

        AvatarLayout[] layouts = [.. settings.Select(setting => new AvatarLayout(active: true, setting.pos, setting.scale, setting.dir))];
        if (await rawRenderer.CreateAsync(coordinates, layouts) is not { } created) return;

        rawRenderer.FitIn(avorinOrthographicSize, shadows: shadows);
        Avorins = created;
        foreach (var (avorin, order) in created.Zip(renderOrders ?? [])) avorin.Render.UpdateOrder(order);
        foreach (var (index, avorin) in created.Index()) BindToTimelineTrack(index + 1, avorin);
    }

    public void BindToTimelineTrack(int id, Avorin avorin)
    {
        if (director == null) return;

        avorin.Animation.SetTimelineMode(true);
        if (director.Find($"Pelorin{id}") is { } track) director.Bind(track, avorin.Animation.Animator);
    }

    public void Play()
    {
        if (IsClosing) return;

        rawImage?.Node.Active = true;
        director?.Time = 0;
        director?.Play();
    }

    /// <summary>Holds the present picture.</summary>
    public void Pause() => director?.Speed = 0;

    /// <summary>Who hears the texts of the timeline's markers.</summary>
    public void SetSignalReceiveSignal(Action<string> onReceiveSignal) => this.onReceiveSignal = onReceiveSignal;

    public void ReceiveSignal(string msg) => onReceiveSignal?.Invoke(msg);

    /// <summary>Plays up to the marker "end", or until the timeline runs out, and holds that picture for a moment.</summary>
    protected async Task PlayToEndAsync()
    {
        var isOver = false;
        SetSignalReceiveSignal(marker =>
        {
            if (marker != "end") return;

            Pause();
            isOver = true;
        });
        Play();
        await Wait.Until(() => isOver || director is not { Playing: true }, Gone);
        await Wait.Seconds(HoldSeconds, Gone);
    }

    protected override Task OnOpen()
    {
        director?.Stop();
        signalReceiver?.SetDelegate(ReceiveSignal);
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        director?.Stop();
        rawRenderer?.Dispose();
        return base.OnClose(force);
    }
}
