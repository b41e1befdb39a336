/*
 * Creates the blend materials that decide which parts leave alpha in a render target, and hands
 * materials to the drawables below a node. InitRTTargetMaterials has to run before LoadTorso,
 * which puts two of them on the dummies, and TermRTTargetMaterials destroys them on unload. The
 * static setters keep no state and differ in which drawables they pick.
 */
namespace Varnel.Ostrel.Develop;

// The materials of what counts for the outline and what doesn't, and the kinds of thumbnails.
partial class ThumbnailEditor
{
    const string AvatarShader = "Varnel/Shader/ColorTranslateTexture";

    // Blend factors.
    const int Zero = 0, One = 1, SourceAlpha = 5, OneMinusSourceAlpha = 10;

    /// <summary>
    /// MAX equals the number of kinds before it, 19, and has no label. A new kind must go above it.
    /// </summary>
    public enum TorsoType
    {
        [Japanease("全身")] WHOLE_BODY,
        [Japanease("全身 (耳無し)")] WHOLE_BODY_2,
        [Japanease("全身 (耳無し、手無し)")] WHOLE_BODY_3,
        [Japanease("頭無し")] HEADLESS,
        [Japanease("頭無し (手無し)")] HEADLESS_2,
        [Japanease("上半身")] UPPER_BODY,
        [Japanease("上半身 (手無し)")] UPPER_BODY_2,
        [Japanease("上半身 (頭有り、手無し)")] UPPER_BODY_3,
        [Japanease("上半身 (頭有り、手有り)")] UPPER_BODY_4,
        [Japanease("下半身")] LOWER_BODY,
        [Japanease("頭")] HEAD,
        [Japanease("頭 (フェイス用)")] HEAD_F,
        [Japanease("胸 (ネックレス用)")] BREAST,
        [Japanease("足 (短い)")] LEG,
        [Japanease("足 (長い)")] LEG_2,
        [Japanease("腕")] ARM,
        [Japanease("左手")] HAND_L,
        [Japanease("右手")] HAND_R,
        [Japanease("無し")] NONE,
        MAX,
    }

    /// <summary>
    /// Not interchangeable by number with ZqfViewer.PotType: FENCE is 2 here and 10 there.
    /// </summary>
    public enum PotType
    {
        [Japanease("共通")] COMMON,
        [Japanease("ポット")] POT,
        [Japanease("フェンス")] FENCE,
        [Japanease("空")] SKY,
        [Japanease("フレーム")] FRAME,
        [Japanease("木")] TREE,
        MAX,
    }

    public Material? MatRT2Targets { get; private set; }
    public Material? MatRT2NonTgts { get; private set; }
    public Material? MatRT2ZqfTgts { get; private set; }

    /// <summary>For the parts of avatars.</summary>
    public static void SetObjectBlendParam(Node root, Material material)
    {
        foreach (var part in root.Below<BoneSprite>(sleeping: true)) part.Material = material;
    }

    /// <summary>For vector meshes.</summary>
    public static void SetZqfObjBlendParam(Node root, Material material)
    {
        foreach (var mesh in root.Below<Shape>(sleeping: true).Where(mesh => mesh.Name.Contains("vector_"))) mesh.Material = material;
    }

    /// <summary>For all sprites but those that glow or blend.</summary>
    public static void SetObjectShader(Node root, Material material)
    {
        // A sprite without a material has no shader name to match, so it gets the material too.
        foreach (var sprite in SpritesBelow(root))
            if (sprite.Material?.Shader is not ("Varnel/Shader/ParticlesAdditive" or "Varnel/Shader/BlendSprite"))
                sprite.Material = material;
    }

    public static void SetNormalShader(Node root)
    {
        // Each sprite gets a material of its own, so changing one leaves the others alone. Sprites
        // that glow or blend are replaced as well, unlike in SetObjectShader.
        foreach (var sprite in SpritesBelow(root)) sprite.Material = new("Sprites/Default");
    }

    void InitRTTargetMaterials()
    {
        MatRT2Targets = CreateMaterial(AvatarShader, sourceColor: SourceAlpha, sourceAlpha: One);
        // Source alpha counts for nothing here. A part with alpha 0.5 over a target alpha of 0
        // leaves 0, where MatRT2Targets leaves 0.5; over a target alpha of 1 it leaves 0.5, so it
        // also wears away what lies behind.
        MatRT2NonTgts = CreateMaterial(AvatarShader, sourceColor: SourceAlpha, sourceAlpha: Zero);
        // The colour is added without being multiplied by alpha: 0.8 at alpha 0.5 over black stays
        // 0.8, where the avatar materials give 0.4.
        MatRT2ZqfTgts = CreateMaterial("Varnel/Shader/ZqfVector", sourceColor: One, sourceAlpha: One);
    }

    void TermRTTargetMaterials()
    {
        MatRT2Targets?.Destroy();
        MatRT2NonTgts?.Destroy();
        MatRT2ZqfTgts?.Destroy();
        // Cleared, so that the properties hand out no destroyed material and a second call does
        // nothing.
        MatRT2Targets = MatRT2NonTgts = MatRT2ZqfTgts = null;
    }

    /// <summary>
    /// Both colour and alpha become source × source factor + target × (1 − source alpha); callers
    /// choose only the two source factors.
    /// </summary>
    static Material CreateMaterial(string shader, int sourceColor, int sourceAlpha)
    {
        var material = new Material(shader);
        material.Set("_BlendSrcCol", sourceColor);
        material.Set("_BlendDstCol", OneMinusSourceAlpha);
        material.Set("_BlendSrcAlp", sourceAlpha);
        material.Set("_BlendDstAlp", OneMinusSourceAlpha);
        return material;
    }

    static IEnumerable<Drawable> SpritesBelow(Node root) =>
        root.Below<Drawable>(sleeping: true).Where(drawable => drawable is WorldSprite or BoneSprite);
}
