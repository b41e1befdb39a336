namespace Varnel.Ostrel.Avatar.Zqf;

using static ZqfObjectDef;

/// <summary>A symbol placed in a key frame: a nested clip, or a bitmap from an atlas page.</summary>
public sealed class ZqfInstance : ZqfRenderable
{
    const string ZQF_BMP_SHADER = "Varnel/Shader/ZqfBitmap";

    ZqfImage? image;
    ZqfMesh? mesh;

    /// <param name="before">The instance at its index in the previous key frame.</param>
    internal ZqfInstance(ZqfTreeReader reader, ZqfInstance? before = null)
    {
        var file = reader.File;
        while (reader.ReadTag() is not TAG_TYPES.TAG_END and var tag)
        {
            switch (tag)
            {
                case TAG_TYPES.TAG_VISIBLE: Visible = file.Read<sbyte>() > 0; break;
                case TAG_TYPES.TAG_COLOR_AMOUNT: Color = Color with { Amount = file.Read<Rgba>() }; break;
                case TAG_TYPES.TAG_COLOR_PERCENT: Color = Color with { Ratio = Percent(file.Read<Rgba>()) }; break;
                case TAG_TYPES.TAG_BLEND: BlendType = file.Read<BLEND_TYPES>(); break;
                case TAG_TYPES.TAG_COLOR_MODE: ColorMode = file.Read<COLOR_MODE_TYPES>(); break;
                case TAG_TYPES.TAG_ITEM_TYPE: ItemType = file.Read<ITEM_TYPES>(); break;
                case TAG_TYPES.TAG_NAME: ReadSymbol(reader, before); break;
                default: ReadPlaceTag(tag, file); break;
            }
        }
        if (ItemType != ITEM_TYPES.ITEM_MOVIE_CLIP) Clip = null;
    }

    public ITEM_TYPES ItemType { get; } = ITEM_TYPES.ITEM_MOVIE_CLIP;
    public ZqfMovieClip? Clip { get; private set; }
    public ZqfColor Color { get; } = ZqfColor.Unchanged;

    /// <summary>Colours tween only where one of the two key frames has a mode.</summary>
    public COLOR_MODE_TYPES ColorMode { get; }

    // Files carry these two, but drawing doesn't consult them.
    public BLEND_TYPES BlendType { get; }
    public bool Visible { get; } = true;

    internal override IEnumerable<ZqfMovieClip> Clips => Clip == null ? [] : [Clip];

    internal override void MeshBuild(ZqfObjMovieClip player)
    {
        Clip?.MeshBuild(player);
        if (image is not { Filename: not "", PageWidth: > 0, PageHeight: > 0 } || player.LoadTexture(image) is not { } page) return;

        mesh = player.AddMesh(Name, ZQF_BMP_SHADER);
        mesh.Shape.Texture = page;
        image.Fill(mesh.Shape);
    }

    internal override void Update(in ZqfPlacement above, ZqfRenderable? next = null, float t = 0)
    {
        var color = next is ZqfInstance other && (ColorMode | other.ColorMode) != COLOR_MODE_TYPES.MODE_NONE
            ? Color.Towards(other.Color, t)
            : Color;
        var own = above with { Matrix = MatrixTowards(next, t) * above.Matrix, Color = color.Below(above.Color) };
        Clip?.UpdateNested(own);
        if (mesh == null) return;

        mesh.Place(own, own.Player.Z);
        mesh.Shape.Material?.Set("_ColorRatio", own.Color.Ratio);
        mesh.Shape.Material?.Set("_ColorAmount", own.Color.Amount);
    }

    /// <summary>What the name stands for goes by the item type read so far.</summary>
    void ReadSymbol(ZqfTreeReader reader, ZqfInstance? before)
    {
        Name = reader.ReadString();
        if (ItemType == ITEM_TYPES.ITEM_BITMAP) image = reader.File.GetBitmapData(Name);
        if (ItemType != ITEM_TYPES.ITEM_MOVIE_CLIP || reader.File is { IsActionData: true, ReadInstanceOfAction: false }) return;

        // A layer never shows two key frames at once, so they can share a clip that has no time of its own, and its meshes.
        Clip = before?.Clip is { } held && held.Name == Name && (held.FollowsParent || !held.IsAnimated) ? held : reader.ReadSymbol(Name);
    }

    static Color Percent(Rgba parts) => new(parts.R / 100f, parts.G / 100f, parts.B / 100f, parts.A / 100f);
}
