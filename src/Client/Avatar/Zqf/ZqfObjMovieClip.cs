namespace Varnel.Ostrel.Avatar.Zqf;

/// <summary>Plays one symbol of a ZQF file. Its meshes are made once, as children of its node.</summary>
/// <remarks>
/// In an animated symbol the first layer lies in front. In a still one the depths of contours run the other way, and the last layer does.
/// </remarks>
public sealed class ZqfObjMovieClip : Component
{
    /// <summary>Scene units for one pixel of the file.</summary>
    public const float ZQF_Q7_SCALE = 0.01f;

    /// <summary>The depth of one layer, and the part of it that a shape of an animated symbol takes back.</summary>
    const float ZQF_Z_DELTA = 0.0002f, ZQF_Z_SHAPE = 0.06f;

    readonly List<ZqfMesh> meshes = [];
    readonly Dictionary<string, Texture?> textures = [];
    Func<string, Texture?>? getTexture;
    byte textureIndex;
    float localZ, savedZ;
    bool keepsZ;

    /// <summary>Null when the file lacks the symbol.</summary>
    public ZqfMovieClip? Clip { get; private set; }
    public bool IsAnimationClip => Clip?.IsAnimated == true;

    /// <summary>The nearest depth handed out so far.</summary>
    public float ZMin { get; private set; }

    /// <summary>The depth of whatever the running update places next.</summary>
    internal float Z { get; private set; }

    /// <summary>The upright rectangle around the symbol, in the scene. Empty without one.</summary>
    public Rect WorldBounds
    {
        get
        {
            var rect = Clip?.Rect ?? default;
            Vector2 a = At(rect.X, rect.Y), b = At(rect.Right, rect.Top), c = At(rect.X, rect.Top), d = At(rect.Right, rect.Y);
            return Rect.Between(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));

            Vector2 At(float x, float y) => Node.ToWorld(new(x, y, 0)).Flat();
        }
    }

    /// <param name="textureIndex">The variant of the atlas pages; see <see cref="ZqfImage.PathOfVariant"/>.</param>
    /// <param name="getTexture">Finds an atlas page by its path. Bitmaps without one are left out.</param>
    public static ZqfObjMovieClip Create(
        string symbol, ZqfObjectReader? reader, byte textureIndex, Func<string, Texture?>? getTexture = null)
    {
        var player = new Node($"ZQF-MovieClip [{symbol}]").Add<ZqfObjMovieClip>();
        if (reader?.Has(symbol) != true) return player;

        player.Node.Scale = new(ZQF_Q7_SCALE, ZQF_Q7_SCALE, 1);
        player.textureIndex = textureIndex;
        player.getTexture = getTexture;
        player.Clip = ZqfMovieClip.Read(symbol, reader);
        player.Clip.MeshBuild(player);
        player.Show(delta: 0);
        return player;
    }

    public static ZqfObjMovieClip Create(string symbol, string path, byte textureIndex) =>
        Create(symbol, ZqfObjectReader.TryOpen(path, out var reader) ? reader : null, textureIndex);

    /// <summary>The depth below its parent that the node takes in every frame.</summary>
    public void SetLocalZ(float z) => localZ = z;

    /// <summary>Jumps ahead, round and round the clip's length. Equal items move out of step after a jump by a random time.</summary>
    public void UpdateClip(float seconds)
    {
        Clip?.Skip((long)(Math.Max(seconds, 0) * 1000.0));
        Show(delta: 0);
    }

    /// <summary>Whether a point of the scene lies within the symbol's bounds.</summary>
    public bool IsPointIn(Vector2 point) => WorldBounds.Contains(point);

    protected override void OnUpdate()
    {
        if (Clip == null) return;

        Node.Position = Node.Position with { Z = localZ };
        Show((float)Time.Delta);
    }

    void Show(float delta)
    {
        Z = savedZ = 0;
        keepsZ = false;
        Clip?.Update(new(this, delta, Elapsed: 0, Matrix3x2.Identity, ZqfColor.Unchanged));
        foreach (var mesh in meshes) mesh.EndUpdate();
    }

    internal ZqfMesh AddMesh(string name, string shader)
    {
        var shape = new Node(name, Node) { Active = false }.Add<Shape>();
        shape.Material = new(shader);
        meshes.Add(new(shape));
        return meshes[^1];
    }

    internal Texture? LoadTexture(ZqfImage image)
    {
        var path = image.PathOfVariant(textureIndex);
        return textures.TryGetValue(path, out var known) ? known : textures[path] = getTexture?.Invoke(path);
    }

    internal void StepNearer()
    {
        Z -= ZQF_Z_DELTA;
        ZMin = Math.Min(ZMin, Z);
    }

    internal void StepForShape()
    {
        if (IsAnimationClip)
        {
            Z += ZQF_Z_DELTA * ZQF_Z_SHAPE;
            return;
        }
        keepsZ = true;
        StepNearer();
    }

    /// <summary>A nested clip's steps are undone at its end, until a still symbol meets its first shape. One depth is saved.</summary>
    internal void PushZ()
    {
        if (!keepsZ) savedZ = Z;
    }

    internal void PopZ()
    {
        if (!keepsZ) Z = savedZ;
    }
}
