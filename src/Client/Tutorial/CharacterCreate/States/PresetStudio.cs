namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

/// <summary>Photographs an avatar, far from the stage, for the cards of one phase. Its pictures go with it.</summary>
sealed class PresetStudio : Thing, IDisposable
{
    const int SettlingFrames = 2;
    const float AvorinScale = 0.54f, ActionBlend = 0.2f;
    const double ActionDelay = 0.2;

    static readonly Vector3 Aside = new(0, 10000, 0);

    /// <summary>The height of a picture's middle above the avatar's feet, and half of the height that it shows.</summary>
    static readonly Dictionary<CoordinateSelectionPhase, (float Middle, float Size)> Framings = new()
    {
        [CoordinateSelectionPhase.Face] = (1.67f, 0.9f),
        [CoordinateSelectionPhase.Clothes] = (1.29f, 1.42f),
        [CoordinateSelectionPhase.Personality] = (1.28f, 2.3f),
    };

    readonly List<Texture> pictures = [];
    readonly Camera camera;
    readonly float middle;

    DressupAvorin? avorin;

    /// <summary>Counts the previews, so that one which is still waiting knows when it has been replaced.</summary>
    int previews;

    public PresetStudio(CoordinateSelectionPhase phase, Vector2 pictureSize)
    {
        var framing = Framings[phase];
        middle = framing.Middle;
        Live = RenderTarget.Rent((int)pictureSize.X, (int)pictureSize.Y);
        camera = OffstageCamera.Create("ThumbnailCamera", Aside, framing.Size, reach: 5, Live);
    }

    /// <summary>What the camera sees right now.</summary>
    public RenderTarget Live { get; }
    public IReadOnlyList<Texture> Pictures => pictures;
    public DressupAvorin Avorin => avorin!;

    public async Task CreateAvorinAsync(Coordinate outfit, AvorinDef.Direction direction, LayeringCount layeringCount)
    {
        avorin = new(await AvorinCreator.CreateSingleAsync(outfit, camera.Node).WaitAsync(Gone), outfit, layeringCount);
        avorin.SetPosition(camera.Node.WorldPosition - Vector3.UnitY * middle);
        avorin.SetScale(AvorinScale);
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
        var mine = ++previews;
        camera.Enabled = true;
        Pose(personality);
        await Wait.Seconds(ActionDelay, Gone);
        if (mine == previews) PlayLoop(index: 0);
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
