namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;

/// <summary>A heart in the night sky with a light for each avatar, and the places where the avatars stand later on.</summary>
public sealed class CreationStage : Component
{
    public static readonly AvorinDef.Direction[] Facings = [AvorinDef.Direction.RIGHT_DOWN, AvorinDef.Direction.LEFT_DOWN];
    public static readonly string[] WakeupAnimations = ["COMM31_298_wake_upA", "COMM31_299_wake_upB"];
    public static readonly string[] LandingAnimations = ["COMM31_230_landingA", "COMM32_231_landingB"];

    [FromTemplate] Node opening = null!;
    [FromTemplate] Node[] lights = [];
    [FromTemplate] Node night = null!;
    [FromTemplate] Node shadow = null!;
    [FromTemplate] Position[] waiting = [], namingA = [], namingB = [];
    [FromTemplate] Camera mainCamera = null!, sceneCamera = null!;

    public Animator Animator => opening.Get<Animator>()!;

    /// <summary>Where the pair rests, and where it stands while the first and while the second is named.</summary>
    public IReadOnlyList<Position> Waiting => waiting;
    public IReadOnlyList<Position> NamingA => namingA;
    public IReadOnlyList<Position> NamingB => namingB;

    public Vector3 LightPosition(int index) => lights[index].WorldPosition;

    public Position[] GetMeshPosition(Vector3 offset, float scale) =>
        [.. Facings.Select((facing, index) => new Position { Place = LightPosition(index) + offset, Scale = scale, Direction = facing })];

    /// <summary>Shows the avatars alone, in a picture for the background screen. Without one the heart shows again.</summary>
    public void FilmAvatars(RenderTarget? picture)
    {
        sceneCamera.Target = picture;
        sceneCamera.Enabled = picture != null;
        mainCamera.Enabled = opening.Active = picture == null;
    }

    public void SetLights(float alpha)
    {
        foreach (var light in lights) Fade(light, alpha);
    }

    /// <summary>The morning lies behind it.</summary>
    public void SetNight(float alpha) => Fade(night, alpha);

    /// <summary>Turns the lights into the avatars while day breaks.</summary>
    public async Task FadeAsync(IEnumerable<DressupAvorin> avorins, double seconds)
    {
        var meshes = avorins.SelectMany(avorin => avorin.Entity.Node.Below<Drawable>(sleeping: true))
            .Select(mesh => (Mesh: mesh, mesh.Color)).ToArray();
        Show(0);
        await Tween.Value(this, 0f, 1f, seconds, Show).Ease(Ease.InOutCubic);

        void Show(float day)
        {
            SetLights(1 - day);
            SetNight(1 - day);
            foreach (var (mesh, color) in meshes) mesh.Color = color.Fade(color.A * day);
        }
    }

    public void AddShadow(Avorin avorin) => shadow.Spawn(avorin.Node);

    /// <summary>Moves the middle of the view and changes its size.</summary>
    public async Task MoveCameraAsync(Vector2 target, float size, double seconds)
    {
        _ = mainCamera.TweenSize(size, seconds).Ease(Ease.InOutCubic);
        await mainCamera.Node.TweenPosition(new(target, mainCamera.Node.Position.Z), seconds).Ease(Ease.InOutCubic);
    }

    static void Fade(Node group, float alpha)
    {
        group.Active = alpha > 0;
        foreach (var drawable in group.Below<Drawable>(sleeping: true)) drawable.Color = drawable.Color.Fade(alpha);
    }
}
