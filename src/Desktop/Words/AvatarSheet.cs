namespace Desktop;

using System.Globalization;
using System.Numerics;
using Engine;
using R3;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>Pictures of real avatars in mid-play, side by side: a film strip fills one row.</summary>
sealed class AvatarSheet : IDisposable
{
    const int SheetWidth = 1920, StripLength = 8;

    /// <summary>Far from any scene, so that the camera sees nothing else.</summary>
    static readonly Vector3 Aside = new(1000, 0, 0);

    readonly Headless phone;
    readonly Node stage = new("avatar sheet") { Position = Aside };
    readonly Camera camera;
    readonly RenderTarget target;
    readonly List<Texture> cells = [];

    public AvatarSheet(Headless phone, int columns)
    {
        this.phone = phone;
        target = RenderTarget.Rent(SheetWidth / columns, SheetWidth / columns * 5 / 4);
        camera = new Node("camera", stage) { Position = new(0, 1.55f, 0) }.Add<Camera>();
        camera.Size = 1.75f;
        camera.Clear = new Rgba(0xE3, 0xEE, 0xDC);
        camera.Target = target;
    }

    /// <summary>Adds a strip of the clip, or with "clip@0.5" its picture at that share of its length.</summary>
    public void Add(Coordinate outfit, string clipAndMoment, bool facesRight)
    {
        var (name, moments) = clipAndMoment.Split('@') is [var before, var share]
            ? (before, [double.Parse(share, CultureInfo.InvariantCulture)])
            : (clipAndMoment, Enumerable.Range(0, StripLength).Select(i => i / (StripLength - 1.0)).ToArray());

        var avatar = Await(AvorinCreator.CreateSelfAsync(outfit, stage));
        avatar.SetDirection(facesRight ? AvorinDef.Direction.RIGHT_DOWN : AvorinDef.Direction.LEFT_DOWN);
        avatar.Animation.PlayDefault = false;
        var isType = Enum.TryParse<AnimationType>(name.Replace("_", ""), ignoreCase: true, out var type);
        var clip = Load(isType ? avatar.Animation.GetAnimationPath(type) : name)
            ?? throw new InvalidOperationException($"'{name}' has no clip");
        phone.Step();

        if (isType) avatar.Animation.Play(type, blendTime: 0, loop: false);
        else avatar.Animation.Play(clip, blendTime: 0, loop: false);
        var frames = 0;
        foreach (var moment in moments)
        {
            for (; frames <= moment * clip.Length / Headless.Frame; frames++) phone.Step();
            camera.Render();
            cells.Add(target.Read());
        }
        avatar.Node.Destroy();
    }

    public void Save(string path)
    {
        var columns = Math.Min(cells.Count, SheetWidth / target.Width);
        var sheet = new Texture(columns * target.Width, (cells.Count + columns - 1) / columns * target.Height);
        foreach (var (i, cell) in cells.Index())
            for (var row = 0; row < cell.Height; row++)
            {
                var at = (i / columns * cell.Height + row) * sheet.Width + i % columns * cell.Width;
                cell.Pixels.Slice(row * cell.Width, cell.Width).CopyTo(sheet.Pixels[at..]);
            }
        File.WriteAllBytes(path, sheet.ToPng());
    }

    public void Dispose()
    {
        stage.Destroy();
        target.Return();
    }

    Clip? Load(string path) => Await(AvatarWords.Game.Asset.Animation.LoadAsync(path, "").FirstOrDefaultAsync());

    T Await<T>(Task<T> task) =>
        phone.Until(() => task.IsCompleted) ? task.GetAwaiter().GetResult() : throw new TimeoutException("Loading hangs");
}
