namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Avatar.Zqf;
using static Varnel.Ostrel.Avatar.AvorinDef;

/// <summary>
/// Lies on the root of a room item that is a vector animation of the older room format, and builds its drawings.
/// An item whose data are damaged destroys itself.
/// </summary>
public sealed class H6RoomObject : Component
{
    const int MostPictures = 99;

    /// <summary>A seat's height counts in steps of 40 pixels, from half a step above the floor.</summary>
    const float SeatOffset = 0.5f, SeatStep = 40 * ZqfObjMovieClip.ZQF_Q7_SCALE;

    [FromTemplate] DataAsset? zqfBytes = null;
    [FromTemplate] Texture[] zqfTextures = [];

    readonly List<H6RoomClip> clips = [];
    Direction direction = Direction.LEFT_DOWN;
    bool mirrored;
    Node? attachPoint;
    Avorin? seated;

    // They count when the drawings are built.
    [FromTemplate] public Vector3 AdjustPosition { get; set; }
    [FromTemplate] public Vector3 AdjustScale { get; set; } = Vector3.One;
    [FromTemplate] public float AdjustRotate { get; set; }

    /// <summary>The footprint lies across when the item is turned by a quarter.</summary>
    bool IsCrosswise => direction switch
    {
        Direction.RIGHT_DOWN => true,
        Direction.RIGHT_UP => HasDirection(direction),
        Direction.LEFT_UP => !HasDirection(direction),
        _ => false,
    };

    /// <summary>An item from a file; null if that is missing or damaged.</summary>
    public static H6RoomObject? Create(string path) => ZqfObjectReader.TryOpen(path, out var reader) ? Create(path, reader, []) : null;

    /// <summary>An item from the program's own bundle, with the pictures "NAME_0_0", "NAME_1_0" and so on that lie beside it.</summary>
    public static async Task<H6RoomObject?> CreateFromPackagedAssetsAsync(string path)
    {
        var stem = Path.ChangeExtension(path, null);
        if (await Bundle.Builtin.LoadAsync<DataAsset>(stem + ".zqf") is not { } data) return null;

        List<Texture> pictures = [];
        while (pictures.Count < MostPictures && await Bundle.Builtin.LoadAsync<Texture>($"{stem}_{pictures.Count}_0") is { } picture)
            pictures.Add(picture);
        return ZqfObjectReader.TryOpen(data.Name, data.Bytes, out var reader) ? Create(path, reader, [.. pictures]) : null;
    }

    public Texture? GetTexture(string path) => Array.Find(zqfTextures, texture => texture.Name == Path.GetFileNameWithoutExtension(path));

    public IReadOnlyList<H6RoomClip> GetObjects() => clips;

    public IEnumerable<Node> GetMeshRootObjects() => clips.SelectMany(clip => clip.GetMeshRootObjects());

    public H6RoomClip.ObjectType GetObjectType() =>
        clips.Select(clip => clip.Type).FirstOrDefault(type => type != H6RoomClip.ObjectType.None);

    public float GetAttachHeight() => clips.Select(clip => clip.AttachHeight).FirstOrDefault(height => height != 0);

    /// <summary>Width, length and height, as it stands now.</summary>
    public Vector3 GetItemSize()
    {
        var size = clips.Select(clip => clip.Size).Aggregate(Vector3.Zero, Vector3.Max);
        return IsCrosswise ? new(size.Y, size.X, size.Z) : size;
    }

    public H6RoomClip.GridInfo? GetItemBlockInfo() => clips.Find(clip => clip.BlockGrid is not null)?.BlockGrid switch
    {
        { } block when IsCrosswise => new(block.Y, block.X, block.Length, block.Width),
        var block => block,
    };

    /// <summary>Whether it has a drawing of its own for a facing.</summary>
    public bool HasDirection(Direction facing) => clips is [.., var last] && last.GetDirectionClip(facing) is not null;

    /// <summary>Without a drawing that faces right, the left one is mirrored.</summary>
    public void SetDirection(Direction facing)
    {
        var facesRight = false;
        foreach (var clip in clips) facesRight |= clip.SetDirection(facing);
        if (facing != Direction.MAX) mirrored = IsRight(facing) && !facesRight;
        direction = facing;
        SetScale(Node.Scale.X, Node.Scale.Y);
    }

    public float GetScale() => Math.Abs(Node.Scale.X);

    public void SetScale(float scale) => SetScale(scale, scale);

    public void SetScale(float x, float y) => Node.Scale = new(mirrored ? -Math.Abs(x) : Math.Abs(x), y, 1);

    public bool IsPointIn(Vector2 screenPoint) =>
        Camera.Main?.ToWorld(screenPoint) is { } world && clips.Exists(clip => clip.IsPointIn(direction, new(world.X, world.Y)));

    /// <summary>Jumps ahead in the animation.</summary>
    public void UpdateClip(float seconds)
    {
        foreach (var clip in clips) clip.GetDirectionClip(direction)?.UpdateClip(seconds);
    }

    /// <summary>It is a chair.</summary>
    public bool IsAttachableItem() => attachPoint is not null;

    public bool CanAttachAvorin() => IsAttachableItem() && seated.Live() is null;

    /// <summary>Seats an avatar, if this is a free chair.</summary>
    public bool AttachAvorin(Avorin avorin)
    {
        if (!CanAttachAvorin()) return false;

        seated = avorin;
        avorin.Node.SetParent(attachPoint);
        avorin.Node.Position = Vector3.Zero;
        avorin.SetScale(1);
        avorin.SetDirection(direction);
        return true;
    }

    public void DetachAvorin(Node? parent, Vector3 position, float scale, Direction facing)
    {
        if (seated.Live() is null) return;

        seated!.Node.SetParent(parent);
        seated.SetScale(scale);
        seated.SetPosition(position);
        seated.SetDirection(facing);
        seated = null;
    }

    protected override void OnCreate()
    {
        if (zqfBytes is null) return;

        Name = $"Room-Obj [{zqfBytes.Name}]";
        if (ZqfObjectReader.TryOpen(zqfBytes.Name, zqfBytes.Bytes, out var reader)) Init(reader);
        else Node.Destroy();
    }

    static H6RoomObject Create(string path, ZqfObjectReader reader, Texture[] pictures)
    {
        var item = new Node($"Room-Obj [{Path.GetFileName(path)}]").Add<H6RoomObject>();
        item.zqfTextures = pictures;
        item.Init(reader);
        return item;
    }

    void Init(ZqfObjectReader reader)
    {
        if (reader.Has("_object"))
        {
            foreach (var name in H6RoomClip.LayerNames(reader, "_object"))
            {
                if (name.Split('_') is ["g", var x, var y, var z])
                    Add(new(H6RoomClip.Whole(x), H6RoomClip.Whole(y), H6RoomClip.Whole(z), reader, this));
            }
            return;
        }

        var only = new H6RoomClip(0, 0, 0, reader, this);
        if (Add(only)) return;

        only.CreateOtherClip(reader, this);
        if (only.IsCorrectClip()) clips.Add(only);
    }

    bool Add(H6RoomClip clip)
    {
        if (!clip.IsCorrectClip()) return false;

        clips.Add(clip);
        if (clip.Type == H6RoomClip.ObjectType.Chair)
            attachPoint = new("Attach Point", Node) { Position = new(0, (clip.AttachHeight + SeatOffset) * SeatStep, 0) };
        return true;
    }
}
