namespace Varnel.Ostrel.Avatar;

using static AvorinDef;
using static FacialAnimController;

public partial class Avorin
{
    /// <summary>What items that take the eyes' colours get while those come from the palette.</summary>
    static readonly Color[] neutralEyeColors = [new Rgba(204, 204, 204), new Rgba(137, 137, 137)];

    // The key greys of each kind, in the order of its colours.
    static readonly Color[] skinKeys = [SrcColorBcA, SrcColorBcB, SrcColorBcC], cheekKeys = [SrcColorCKcA];
    static readonly Color[] hairKeys = [SrcColorHcA, SrcColorHcB], extendedHairKeys = [SrcColorHxA, SrcColorHxB];
    static readonly Color[] eyeAbsorbKeys = [SrcColorEYcA, SrcColorEYcB];

    static readonly Dictionary<FacialType, (ColorType Type, Color[] Keys, Color SkinKey)> faceKeys = new()
    {
        [FacialType.k_Eye] = (ColorType.EYE, [SrcColorEYcB, SrcColorEYcA], SrcColorBcB),
        [FacialType.k_Eyebrow] = (ColorType.EYEBROW, [SrcColorEWcA], SrcColorBcB),
        [FacialType.k_Mouth] = (ColorType.MOUTH, [SrcColorMTcA, SrcColorMTcB], SrcColorBcA),
    };

    readonly Dictionary<ColorType, Color[]> currentColors = [];
    IReadOnlyList<BoneSprite> bodyMeshes = [];
    Color[] hairColors = [Color.Black, Color.Black];
    EyeColorType eyeColorType;

    /// <summary>Takes the colours from the kind's palette; an index without an entry gives entry 0.</summary>
    public void SetColorIndex(ColorType typ, int index)
    {
        if (GetColorList(typ) is { } palette) SetColor(typ, palette.GetValueOrDefault(index) ?? palette[0]);
    }

    /// <summary>The body takes three colours, eyes and mouth two, eyebrows and cheeks one.</summary>
    public void SetColor(ColorType typ, IReadOnlyList<Color> dst)
    {
        if (typ >= ColorType.MAX) return;

        currentColors[typ] = [.. dst];
        UpdateFaceColors();
    }

    /// <summary>Black for one that isn't set.</summary>
    public Color GetCurrentColor(ColorType typ, int index) =>
        index >= 0 && index < Colors(typ).Length ? Colors(typ)[index] : Color.Black;

    /// <summary>Gives every mesh the present colours. That is cheap: pictures are recoloured only when they are next painted.</summary>
    public void UpdateFaceColors()
    {
        foreach (var mesh in bodyMeshes) Paint(mesh, skinKeys, Colors(ColorType.BODY));
        foreach (var item in itemList)
            foreach (var mesh in item.Meshes) Paint(mesh, item);
    }

    Color[] Colors(ColorType type) => currentColors.GetValueOrDefault(type, []);

    void Paint(BoneSprite mesh, AvorinItem item)
    {
        var takes = item.ColorTransFlag is { IsColorTrans: true } flag ? flag : null;
        if (item.FacialType is { } part)
        {
            var (type, keys, skinKey) = faceKeys[part];
            if (takes is not { IsHairAbsorb: true }) Paint(mesh, keys, Colors(type));
            PaintSkinLayer(mesh, skinKey);
        }
        if (mesh.Name is MeshDownFace or MeshUpFace || mesh.Name.Contains(MeshDownNS)) Paint(mesh, skinKeys, Colors(ColorType.BODY));
        if (takes == null) return;

        if (mesh.Name.Contains(MeshDownCK))
        {
            Paint(mesh, cheekKeys, Colors(ColorType.CHEEK));
            PaintSkinLayer(mesh, SrcColorBcB);
        }
        if (takes.IsEyeAbsorb && Colors(ColorType.EYE) is [_, ..] eyes)
        {
            Paint(mesh, eyeAbsorbKeys, eyeColorType == EyeColorType.PALLET_INDEX ? neutralEyeColors : eyes);
            PaintSkinLayer(mesh, SrcColorBcB);
        }
        if (takes.IsHairAbsorb || !takes.IsBodyAbsorb && item.IsHair)
            Paint(mesh, takes.IsHairSrcExt ? extendedHairKeys : hairKeys, hairColors);
        if (takes.IsBodyAbsorb) Paint(mesh, skinKeys, Colors(ColorType.BODY));
    }

    /// <summary>A face part named like "m_MT_01@Lyr_1000@id" has areas in the skin's shade.</summary>
    void PaintSkinLayer(BoneSprite mesh, Color key)
    {
        if (!mesh.Name.Contains(MeshMultiLayer) || mesh.Name.Split('@') is not [_, [_, _, _, _, '1', ..], _, ..]) return;

        if (Colors(ColorType.BODY) is [_, var shade, ..]) mesh.Replace(key, shade);
    }

    static void Paint(BoneSprite mesh, Color[] keys, Color[] colors)
    {
        for (var i = 0; i < Math.Min(keys.Length, colors.Length); i++) mesh.Replace(keys[i], colors[i]);
    }
}
