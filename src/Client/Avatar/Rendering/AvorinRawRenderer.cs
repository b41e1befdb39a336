namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;

/// <summary>Shows living avatars in a screen's <see cref="Picture"/>, through a camera of its own.</summary>
/// <example><code>
/// var renderer = new AvorinRawRenderer(6, new(750, 1334), clipPlane: 10).AddTo(this);
/// picture.Source = renderer.Texture;
/// if (await renderer.CreateAsync(outfits, layouts) != null) renderer.Play();
/// </code></example>
public sealed class AvorinRawRenderer : IDisposable
{
    const float BlendTime = 0.1f;

    readonly Camera camera;
    readonly List<(Avorin Avorin, AvatarLayout Layout)> held = [];

    /// <summary>How far each avatar at rest reaches around its feet. Empty until they are fitted in.</summary>
    Rect[] reaches = [];

    /// <param name="orthographicSize">Half the height of what the picture shows; its middle is the layouts' 0.</param>
    /// <param name="textureSize">In pixels.</param>
    public AvorinRawRenderer(float orthographicSize, Vector2 textureSize, int clipPlane, float cameraX = 10000, float cameraY = 10000)
    {
        Texture = RenderTarget.Rent((int)textureSize.X, (int)textureSize.Y);
        camera = OffstageCamera.Create("RawCamera", new(cameraX, cameraY, -5), orthographicSize, clipPlane, Texture);
    }

    public RenderTarget Texture { get; }

    bool Disposed => camera.Live() == null;

    /// <summary>One idling avatar for each outfit that has a layout. Null if the renderer is disposed meanwhile.</summary>
    public async Task<Avorin[]?> CreateAsync(IEnumerable<Coordinate> coordinates, IReadOnlyList<AvatarLayout> layouts)
    {
        if (Disposed) return null;

        // Asleep, or those that are ready first would show in the picture's middle.
        var wings = new Node("wings", camera.Node) { Active = false };
        var avorins = await AvorinCreator.CreateAsync(coordinates.Take(layouts.Count), wings);
        if (Disposed) return null;

        foreach (var (avorin, layout) in avorins.Zip(layouts)) Place(avorin, layout);
        wings.Destroy();
        await Wait.Frames(1);
        return Disposed ? null : avorins;
    }

    public async Task<Avorin?> CreateAsync(Coordinate coordinate, AvatarLayout layout) => (await CreateAsync([coordinate], [layout]))?[0];

    public Avorin GetAvorin(int index) => held[index].Avorin;

    public int GetAvorinCount() => held.Count;

    /// <summary>Keeps tall hats and wide tails in the picture. Call it before the avatars show, and while they rest.</summary>
    /// <param name="orthographicSize">At which the camera will show them.</param>
    /// <param name="top">What they stay below, counted from the picture's middle.</param>
    /// <param name="shadows">Lies over the picture, and holds the shadows at the layouts' places.</param>
    public void FitIn(float orthographicSize, float top = float.MaxValue, Node? shadows = null)
    {
        reaches = [.. held.Select(each => each.Avorin.Reach)];
        var fit = Fit([.. held.Select(each => each.Layout.Position)], orthographicSize, top);
        foreach (var (avorin, layout) in held)
        {
            avorin.Node.Position = new(fit.Place(layout.Position), 0);
            avorin.SetScale(layout.Scale * fit.Scale);
            avorin.PauseSpringBones();
            avorin.ResumeSpringBones();
        }
        if (shadows == null) return;

        shadows.Scale = shadows.Scale with { X = fit.Spread };
        shadows.Position += fit.Shift * Texture.Height / (2 * orthographicSize) * Vector3.UnitX;
    }

    /// <summary>Lets every avatar play its layout's animations.</summary>
    public void Play()
    {
        for (var i = 0; i < held.Count; i++) Play(i, playIndex: 0);
    }

    /// <summary>Plays one avatar's animations in turn from this one on; then they begin again, or the avatar idles.</summary>
    public void Play(int avorinIndex, int playIndex)
    {
        if (Disposed) return;

        var (avorin, layout) = held[avorinIndex];
        PlayPreset(avorin.Animation, layout.Animation ?? new(), playIndex, roundBegan: -1);
    }

    /// <summary>Calls back once, when the slowest avatar has finished.</summary>
    public void PlayAnimation(AnimationType animation, bool loop, Action? onFinish = null)
    {
        var playing = held.Count;
        for (var i = 0; i < held.Count; i++) PlaySingleAvorinAnimation(animation, loop, i, CountDown);

        void CountDown()
        {
            if (--playing == 0) onFinish?.Invoke();
        }
    }

    /// <summary>Calls back when the first avatar has finished.</summary>
    public void PlayAnimation(AnimationType animation1, AnimationType animation2, Action? onComplete = null)
    {
        Holding(0)?.Play(animation1, BlendTime, loop: false, onComplete);
        Holding(1)?.Play(animation2, BlendTime, loop: false);
    }

    /// <summary>The same with the paths of clips, and without blending.</summary>
    public void PlayAnimation(string path1, string path2, Action? onComplete = null)
    {
        Holding(0)?.Play(path1, blendTime: 0, loop: false, onComplete);
        Holding(1)?.Play(path2, blendTime: 0, loop: false);
    }

    public void PlaySingleAvorinAnimation(AnimationType animation, bool loop, int avorinIndex, Action? onFinish = null) =>
        Holding(avorinIndex)?.Play(animation, BlendTime, loop, onFinish);

    /// <summary>Freezes the first two avatars at a moment of their animations, from 0 to 1.</summary>
    public void PlayPauseAnimation(AnimationType animation1, AnimationType animation2, float normalizeTime)
    {
        foreach (var ((avorin, _), type) in held.Zip([animation1, animation2]))
        {
            avorin.Animation.Play(type, normalizeTime, blendTime: 0, loop: false);
            avorin.Animation.Pause(true);
        }
    }

    public void UnpauseAnimation()
    {
        foreach (var (avorin, _) in held) avorin.Animation.Pause(false);
    }

    public void TweenCameraSize(float orthographicSize, float duration) => camera.TweenSize(orthographicSize, duration);

    /// <summary>Zooms, and moves the two avatars. Their hanging parts rest meanwhile.</summary>
    /// <param name="top">See <see cref="FitIn"/>, which comes first.</param>
    public void TweenPosition(
        float orthographicSize, Vector2 pos1, Vector2 pos2, float duration, Action? onFinish = null, float top = float.MaxValue)
    {
        TweenCameraSize(orthographicSize, duration);
        Vector2[] places = [pos1, pos2];
        var fit = Fit(places, orthographicSize, top);
        foreach (var ((avorin, layout), place) in held.Zip(places))
        {
            avorin.PauseSpringBones();
            var scale = layout.Scale * fit.Scale;
            avorin.Node.TweenScale(avorin.Node.Scale with { X = scale, Y = scale }, duration);
            avorin.Node.TweenPosition(new(fit.Place(place), 0), duration).OnDone(() =>
            {
                avorin.SetScale(scale);
                avorin.ResumeSpringBones();
                if (avorin == held[^1].Avorin) onFinish?.Invoke();
            });
        }
    }

    /// <summary>Destroys the avatars.</summary>
    public void Clear()
    {
        foreach (var (avorin, _) in held) avorin.Node.Destroy();
        held.Clear();
        reaches = [];
    }

    public void Dispose()
    {
        Clear();
        camera.Node.Destroy();
        Texture.Return();
    }

    StageFit Fit(IReadOnlyList<Vector2> places, float cameraSize, float top)
    {
        var side = cameraSize * Texture.Width / Texture.Height;
        return StageFit.Of([.. places.Zip(held, reaches).Select(each => (each.First, each.Second.Layout.Scale, each.Third))], side, top);
    }

    void Place(Avorin avorin, AvatarLayout layout)
    {
        avorin.Node.Position = new(layout.Position, 0);
        avorin.SetDirection(layout.Direction);
        avorin.SetScale(layout.Scale);
        avorin.Node.SetParent(camera.Node);
        avorin.Animation.Play(AnimationType.Idle, blendTime: 0, loop: true);
        held.Add((avorin, layout));
    }

    /// <summary>An avatar's player, set to hold the last picture of what it plays next.</summary>
    AvorinAnimation? Holding(int index)
    {
        var animation = held.ElementAtOrDefault(index).Avorin?.Animation;
        animation?.PlayDefault = false;
        return animation;
    }

    /// <summary>Types without a clip finish at once, so a round that took no time isn't begun again.</summary>
    static void PlayPreset(AvorinAnimation animation, AvatarAnimationPreset preset, int index, double roundBegan)
    {
        if (index < preset.Types.Length)
            animation.Play(preset.Types[index], BlendTime, loop: false, () => PlayPreset(animation, preset, index + 1, roundBegan));
        else if (preset.IsLoop && roundBegan != Time.Now) PlayPreset(animation, preset, index: 0, Time.Now);
        else animation.Play(AnimationType.Idle, BlendTime, loop: true);
    }
}
