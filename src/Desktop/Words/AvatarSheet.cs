/*
 * Renders avatars on a stage of its own and tiles the pictures into one PNG. Each Add casts its
 * avatars, steps the game to every wanted moment and keeps a picture of it, then removes them,
 * since all calls share one stage, camera and target. Save lays the cells out in the order they
 * were added; it reads the target's size, so it comes before Dispose, which gives the target back.
 */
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

    /// <summary>How far apart a pair stands in the room.</summary>
    const float PairDistance = 1.6f;

    /// <summary>Far from any scene, so that the camera sees nothing else.</summary>
    static readonly Vector3 Aside = new(1000, 0, 0);

    readonly Drive drive;
    readonly Node stage = new("avatar sheet") { Position = Aside };
    readonly Camera camera;
    readonly RenderTarget target;
    readonly List<Texture> cells = [];

    public AvatarSheet(Drive drive, int columns, Color ground)
    {
        this.drive = drive;
        // Eight columns give cells of 240 by 300 pixels, four give 480 by 600.
        target = RenderTarget.Rent(SheetWidth / columns, SheetWidth / columns * 5 / 4);
        // Leaves room for the highest hat and for a pair.
        camera = new Node("camera", stage) { Position = new(0, 2.025f, 0) }.Add<Camera>();
        camera.Size = 2.375f;
        camera.Clear = ground;
        camera.Target = target;
    }

    public IReadOnlyList<Texture> Cells => cells;

    /// <summary>Adds a strip of the clip, or with "clip@0.5" its picture at that share of its length. "one+other" shows a pair.</summary>
    public void Add(Coordinate outfit, string clipAndMoment, bool facesRight)
    {
        // A bare clip is pictured in the middle of eight equal parts: at 0.0625, 0.1875 and so on
        // up to 0.9375.
        var (names, moments) = clipAndMoment.Split('@') is [var before, var share]
            ? (before, [double.Parse(share, CultureInfo.InvariantCulture)])
            : (clipAndMoment, Enumerable.Range(0, StripLength).Select(i => (i + 0.5) / StripLength).ToArray());

        // The second of a pair faces the other way. Whoever looks right is then put on the left,
        // so that the two look at each other.
        var roles = names.Split('+').Select((name, i) => Cast(outfit, name, facesRight != (i == 1))).ToList();
        if (roles.Count > 1)
            foreach (var role in roles)
                role.Avatar.Node.Position = new(AvorinDef.IsRight(role.Avatar.GetDirection()) ? -PairDistance / 2 : PairDistance / 2, 0, 0);
        drive.Phone.Step();

        foreach (var role in roles) role.Play();
        var frames = 0;
        foreach (var moment in moments)
        {
            // The count runs on from moment to moment without restarting the clip, so moments must
            // ascend. In a clip of 60 frames 0.5 comes after 61 steps, and 0 still takes one. For
            // a pair the first clip's length counts.
            for (; frames <= moment * roles[0].Length / Headless.Frame; frames++) drive.Phone.Step();
            camera.Render();
            cells.Add(target.Read());
        }
        foreach (var role in roles) role.Avatar.Node.Destroy();
    }

    public void Save(string path)
    {
        var columns = Math.Min(cells.Count, SheetWidth / target.Width);
        var sheet = new Texture(columns * target.Width, (cells.Count + columns - 1) / columns * target.Height);
        foreach (var (i, cell) in cells.Index())
            for (var row = 0; row < cell.Height; row++)
            {
                // With eight columns of 240 by 300, cell 9 begins at 300 * 1920 + 240: second row,
                // second place.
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

    (Avorin Avatar, double Length, Action Play) Cast(Coordinate outfit, string name, bool facesRight)
    {
        var avatar = drive.Finish(AvorinCreator.CreateSelfAsync(outfit, stage));
        avatar.SetDirection(facesRight ? AvorinDef.Direction.RIGHT_DOWN : AvorinDef.Direction.LEFT_DOWN);
        var animation = avatar.Animation;
        animation.PlayDefault = false;
        // Case and underscores don't matter here; a name that is no type is used as the clip's
        // path.
        var isType = Enum.TryParse<AnimationType>(name.Replace("_", ""), ignoreCase: true, out var type);
        var path = isType ? animation.GetAnimationPath(type) : name;
        var clip = drive.Finish(drive.Provider.Asset.Animation.LoadAsync(path, "").FirstOrDefaultAsync())
            ?? throw new InvalidOperationException($"'{name}' has no clip");
        return (avatar, clip.Length, isType
            ? () => animation.Play(type, blendTime: 0, loop: false)
            : () => animation.Play(clip, blendTime: 0, loop: false));
    }
}
