using System.Numerics;
using Engine;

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

    const int avatarOrder = 20;

    static readonly string[][] looks =
    [
        ["1001-1-001-F", "1001-1-011-F", "1001-1-021-F", "1001-1-031-F", "1001-1-041-F", "1001-1-051-F",
            "1002-1-012-F", "1002-1-011-F", "1003-1-031-F", "1003-1-021-F"],
        ["1001-1-001-F", "1001-1-013-F", "1001-1-023-F", "1001-1-032-F", "1001-1-042-F", "1001-1-051-F",
            "1002-1-022-F", "1002-1-021-F", "1003-1-002-F", "1003-1-032-F", "1003-1-013-F"],
    ];

    readonly List<Bundle> bundles = [];
    Bundle clips = null!;

    protected override void OnCreate() => FillAsync().Forget(Gone);

    async Task FillAsync()
    {
        foreach (var path in new[] { "pot/items/1043-1", "fashion/items/0-0", "fashion/items/1001-1", "fashion/items/1002-1", "fashion/items/1003-1" })
            bundles.Add(await OpenAsync(path));
        clips = await OpenAsync("animation/0-0-000");

        foreach (var (id, x, y, order) in pieces)
        {
            var piece = (await FindAsync(id)).Clone(Node);
            piece.Position = new(x, y, 0);
            foreach (var drawable in piece.Below<Drawable>(sleeping: true))
                if (drawable.Order == 0) drawable.Order = order;
        }

        Recolor fair = new(Hex("#FFEBDD"), Hex("#F5CDBB"), Hex("#E0A894")), dark = new(Hex("#C98F62"), Hex("#AB7245"), Hex("#8A5634"));
        await AddDollAsync(looks[0], new(-1.26f, 0.48f), fair, new(Hex("#C98E5C"), Hex("#AD733F")), new(Hex("#4F9E7D"), Hex("#3A2A24")), new(Hex("#8A5A34")));
        await AddDollAsync(looks[1], new(1.17f, 0.48f), dark, new(Hex("#6B4A3A"), Hex("#4D3228")), new(Hex("#D69A35"), Hex("#3A2A24")), new(Hex("#3F2C24")));
    }

    async Task AddDollAsync(string[] look, Vector2 at, Recolor skin, Recolor hair, Recolor eye, Recolor brow)
    {
        var body = await Bundle.Builtin.LoadAsync<Node>("avorin_body/Avorin") ?? throw new InvalidDataException("The avatars' body is missing");
        var node = body.Clone(Node);
        (node.Position, node.Scale) = (new(at, 0), new(0.6f, 0.6f, 0.4f));
        var doll = node.Add<Doll>();
        foreach (var id in look) doll.Wear(await FindAsync(id), skin, hair, eye, brow);
        doll.Paint(skin, avatarOrder);
        doll.BlinkAsync().Forget(doll.Gone);

        var animator = node.Add<Animator>();
        animator.Controller = await Bundle.Builtin.LoadAsync<Controller>("showcase/idle");
    }

    /// <summary>Both avatars do once what a clip shows, such as "walk".</summary>
    public async Task PlayAsync(string name)
    {
        var clip = await clips.LoadAsync<Clip>("0-0-000_" + name) ?? throw new ArgumentException($"There is no clip '{name}'");
        foreach (var doll in Node.Below<Doll>())
        {
            doll.Sit(clip.Events.Any(one => one.Name == "SitDown"));
            doll.Node.Get<Animator>()!.Drive(new ClipPose(clip));
        }
    }

    static async Task<Bundle> OpenAsync(string path)
    {
        await using var file = File.OpenRead(Path.Combine(Build(), "bundles", path));
        return await Bundle.LoadAsync(file) ?? throw new InvalidDataException($"{path} is damaged");
    }

    async Task<Node> FindAsync(string id)
    {
        foreach (var bundle in bundles)
            if (await bundle.LoadAsync<Node>(id) is { } template) return template;
        throw new InvalidDataException($"There is no item {id}");
    }

    static Rgba Hex(string text) => Color.TryParse(text, out var color) ? (Rgba)color : default;

    /// <summary>The content builder's folder in the source tree.</summary>
    static string Build()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "build", "bundles"))) return Path.Combine(folder.FullName, "build");
        throw new DirectoryNotFoundException("The content hasn't been built; ./play builds it");
    }
}
