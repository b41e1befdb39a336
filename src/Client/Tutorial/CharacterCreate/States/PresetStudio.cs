namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

/// <summary>Photographs an avatar, far from the stage, for the cards of one phase. Its pictures go with it.</summary>
sealed class PresetStudio : Thing, IDisposable
{
    const int SettlingFrames = 3;
    const float ActionBlend = 0.2f;
    const double ActionDelay = 0.2;

    static readonly Vector3 Aside = new(0, 10000, 0);

    /// <summary>
    /// The height of a picture's middle above the avatar's feet, half of the height that it shows, and the avatar's scale, which leaves
    /// room for hats.
    /// </summary>
    static readonly Dictionary<CoordinateSelectionPhase, (float Middle, float Size, float Scale)> Framings = new()
    {
        [CoordinateSelectionPhase.Face] = (1.5f, 1, 0.54f),
        [CoordinateSelectionPhase.Clothes] = (1.2f, 1.3f, 0.5f),
        [CoordinateSelectionPhase.Personality] = (1, 1.8f, 0.46f),
    };

    readonly List<Texture> pictures = [];
    readonly Camera camera;
    readonly float middle, scale;

    DressupAvorin? avorin;

    public PresetStudio(CoordinateSelectionPhase phase, Vector2 pictureSize)
    {
        (middle, var size, scale) = Framings[phase];
        Live = RenderTarget.Rent((int)pictureSize.X, (int)pictureSize.Y);
        camera = OffstageCamera.Create("ThumbnailCamera", Aside, size, reach: 5, Live);
    }

    /// <summary>What the camera sees right now.</summary>
    public RenderTarget Live { get; }
    public IReadOnlyList<Texture> Pictures => pictures;
    public DressupAvorin Avorin => avorin!;

    public async Task CreateAvorinAsync(Coordinate outfit, AvorinDef.Direction direction, LayeringCount layeringCount)
    {
        avorin = new(await AvorinCreator.CreateSingleAsync(outfit, camera.Node).WaitAsync(Gone), outfit, layeringCount);
        avorin.SetPosition(camera.Node.WorldPosition - Vector3.UnitY * middle);
        avorin.SetScale(scale);
        avorin.SetDirection(direction);
    }

    public async Task ShootAsync()
    {
        await Wait.Frames(SettlingFrames, Gone);
        pictures.Add(Live.Read());
    }

    /// <summary>Stops filming, which costs time in every frame.</summary>
    public void Rest() => camera.Enabled = false;

    /// <summary>Lets the avatar stand as this personality does.</summary>
    public void Pose(PersonalityConfig? personality)
    {
        Avorin.Entity.Animation.UpdatePersonality(personality);
        Avorin.PlayAnimation(AnimationType.Idle, blendTime: 0, loop: true);
    }

    /// <summary>Ends when the personality's actions begin, which then go round and round.</summary>
    public async Task PreviewAsync(PersonalityConfig? personality)
    {
        camera.Enabled = true;
        Pose(personality);
        await Wait.Seconds(ActionDelay, Gone);
        PlayLoop(index: 0);
    }

    public void Dispose()
    {
        Destroy();
        avorin?.Dispose();
        camera.Node.Destroy();
        Live.Return();
        foreach (var picture in pictures) picture.Destroy();
    }

    void PlayLoop(int index)
    {
        if (Avorin.Entity.Personality is not { } personality) return;

        var next = personality.GetPersonalityAction(index, out var action);
        if (personality.GetAnimationPath(action) != "")
            Avorin.Entity.Animation.Play(action, ActionBlend, loop: false, () => PlayLoop(next));
    }
}
