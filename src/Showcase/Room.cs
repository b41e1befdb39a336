/*
 * Fills its node with a painted room and two dressed avatars as soon as the component is created.
 * FillAsync drives it all: it opens the item bundles into a shared list, clones the pieces by
 * their table, then has AddAvatarAsync build each avatar with the same idle clip. FindAsync
 * searches that shared list, so the bundles must be open before the first lookup. OpenAsync reads
 * the bundles from the folder that Build finds above the program's own.
 */
using System.Numerics;
using Engine;
using R3;
using Varnel.Ostrel.Avatar;

namespace Showcase;

/// <summary>The starter room with two avatars in it, made from the items' own bundles.</summary>
sealed class Room : Component
{
    /// <summary>Where each piece stands and in which order they are painted.</summary>
    static readonly (string Id, float X, float Y, int Order)[] pieces =
    [
        ("1043-1-013-P", 0, 0, 1), ("1043-1-012-P", 0, 0, 2), ("1043-1-011-P", 0, 0, 3), ("1043-1-010-P", 0, 0.71f, 4),
        ("1043-1-009-P", 0, -1.7f, 5), ("1043-1-014-P", 0, -0.84f, 6), ("1043-1-008-P", 0, 1.06f, 7), ("1043-1-007-P", 0, 1.6f, 8),
        ("1043-1-006-P", 3.86f, 1.06f, 9), ("1043-1-005-P", -3.86f, 1.06f, 10), ("1043-1-004-P", 0, 0, 11), ("1043-1-015-P", 1.2f, -0.9f, 12),
        ("1043-1-003-P", 4.84f, -3.95f, 512), ("1043-1-002-P", -4.84f, -3.95f, 513), ("1043-1-001-P", 0, -5, 514),
    ];

    /// <summary>
    /// Lies between the pieces' orders 12 and 512, so the last three pieces rank above the avatars
    /// and the rest below.
    /// </summary>
    const int avatarOrder = 20;

    /// <summary>
    /// One row of item ids for each avatar; an id that no opened item bundle holds makes FindAsync
    /// throw.
    /// </summary>
    static readonly string[][] looks =
    [
        ["1001-1-001-F", "1001-1-011-F", "1001-1-021-F", "1001-1-031-F", "1001-1-041-F", "1001-1-051-F",
            "1002-1-012-F", "1002-1-011-F", "1003-1-031-F", "1003-1-021-F"],
        ["1001-1-001-F", "1001-1-013-F", "1001-1-023-F", "1001-1-032-F", "1001-1-042-F", "1001-1-051-F",
            "1002-1-022-F", "1002-1-021-F", "1003-1-002-F", "1003-1-032-F", "1003-1-013-F"],
    ];

    /// <summary>
    /// Searched front to back by FindAsync. The animation bundle stays out of it, as it is only
    /// asked for the clip.
    /// </summary>
    readonly List<Bundle> bundles = [];

    protected override void OnCreate() => FillAsync().Forget(Gone);

    async Task FillAsync()
    {
        foreach (var path in new[] { "pot/items/1043-1", "fashion/items/0-0", "fashion/items/1001-1", "fashion/items/1002-1", "fashion/items/1003-1" })
            bundles.Add(await OpenAsync(path));
        var clips = await OpenAsync("animation/0-0-000");

        foreach (var (id, x, y, order) in pieces)
        {
            var piece = (await FindAsync(id)).Clone(Node);
            piece.Position = new(x, y, 0);
            _ = new RenderOrder(piece.Id, fashion: false, piece, sortingLayerName: "", order, minOrder: 0, localOffset: 0);
        }

        var idle = await clips.LoadAsync<Clip>("0-0-000_idle");
        await AddAvatarAsync(looks[0], new(-1.26f, 0.48f), skin: 0, eyes: 13, idle);
        await AddAvatarAsync(looks[1], new(1.17f, 0.48f), skin: 12, eyes: 3, idle);
    }

    async Task AddAvatarAsync(string[] look, Vector2 at, int skin, int eyes, Clip? idle)
    {
        var body = await Bundle.Builtin.LoadAsync<Node>(AvorinCreator.BodyPath) ?? throw new InvalidDataException("The avatars' body is missing");
        var avatar = body.Clone(Node).Add<Avorin>();
        // Both lookups answer null at once, so the items come in through AttachItem and the clip
        // through Play instead.
        avatar.Init(personality: null, _ => Observable.Return<Node?>(null), _ => Observable.Return<Clip?>(null), sound: null);
        avatar.SetPosition(new(at, 0));
        avatar.SetScale(AvorinCreator.AvorinDefaultScale);
        foreach (var id in look) avatar.AttachItem(new((await FindAsync(id)).Clone(), id));
        // MAX is a bound and not a colour. The zeros must come first, or they would undo the two
        // choices below: the first avatar ends with skin 0, eyes 13 and 0 for the rest.
        for (var type = AvorinDef.ColorType.BODY; type < AvorinDef.ColorType.MAX; type++) avatar.SetColorIndex(type, 0);
        avatar.SetColorIndex(AvorinDef.ColorType.BODY, skin);
        avatar.SetColorIndex(AvorinDef.ColorType.EYE, eyes);
        avatar.Render.UpdateOrderForce(avatarOrder);
        avatar.Animation.Pause(false);
        avatar.Animation.Play(idle, blendTime: 0, loop: true);
    }

    static async Task<Bundle> OpenAsync(string path)
    {
        await using var file = File.OpenRead(Path.Combine(Build(), "bundles", path));
        return await Bundle.LoadAsync(file) ?? throw new InvalidDataException($"{path} is damaged");
    }

    async Task<Node> FindAsync(string id)
    {
        // A bundle without the item answers null and the next one is tried; the first match wins.
        foreach (var bundle in bundles)
            if (await bundle.LoadAsync<Node>(id) is { } template) return template;
        throw new InvalidDataException($"There is no item {id}");
    }

    /// <summary>The content builder's folder in the source tree.</summary>
    static string Build()
    {
        // Climbs from the program's folder to the root. It tests for build/bundles but returns
        // build, because OpenAsync adds "bundles" itself.
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "build", "bundles"))) return Path.Combine(folder.FullName, "build");
        throw new DirectoryNotFoundException("The content hasn't been built; ./play builds it");
    }
}
