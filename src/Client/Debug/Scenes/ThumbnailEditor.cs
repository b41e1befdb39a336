/*
 * Builds a stage with two equal dummies and paints it into two render targets. Load rents the
 * targets, points the cameras at them, creates the props, the outline quad and the materials, and
 * creates the dummies last, since they wear those materials. From then on OnLate keeps TorsoRT in
 * step with Torso, at a fixed distance to the right where the second camera looks. That camera's
 * target is the source of the quad that shows the outline. Unload gives back the targets and
 * destroys the materials.
 */
namespace Varnel.Ostrel.Develop;

using Varnel.Ostrel.Avatar;

/// <summary>Frames thumbnails. One camera paints the picture; another a copy of the dummy, far to the right, for its outline.</summary>
public sealed partial class ThumbnailEditor : AbstractTestScene
{
    const int PictureSize = 512;
    const float RT_OFFSET_X = 20, QuadSize = 5.12f, ShadowScale = 0.425f;
    const string Folder = "RemoveData/ThumbnailEditor/", TorsoFolder = "RemoveData/avorin_torso_x2/";

    /// <summary>The second camera's template hides it, or its picture would contain itself.</summary>
    const string OutlineLayer = "Outline";

    static readonly Vector3 CENTER_POS = new(0, -2, 0);
    static readonly Rgba DarkGray = new(82, 82, 82);

    [FromTemplate] bool outlineAct = false;

    public RenderTarget? RenderTexture { get; private set; }
    public RenderTarget? OutlineTexture { get; private set; }
    public Avorin? Torso { get; private set; }
    public Avorin? TorsoRT { get; private set; }

    /// <summary>Follows the names from child to child.</summary>
    public static Node? GetChildNode(Node root, params string[] names) =>
        names.Aggregate((Node?)root, (node, name) => node?.GetChildByName(name));

    protected override async Task Load((string Key, object Value)[] args)
    {
        await LoadGameAsync();
        await CreateAsync(Folder + "EditorGrid", new(0, 0, 10));
        var shadow = await CreateAsync(TorsoFolder + "Shadow_x2", new(0, -2.25f, 5));
        shadow.Scale = new(ShadowScale, ShadowScale, 1);

        RenderTexture = RenderTarget.Rent(PictureSize, PictureSize);
        OutlineTexture = RenderTarget.Rent(PictureSize, PictureSize);
        Aim("RTCamera", RenderTexture, Color.Black);
        // Only X changes; Y and Z stay as the scene has them. The distance must equal the one that
        // OnLate gives the copy, or the dummy leaves this camera's view.
        if (Aim("RT2Camera", OutlineTexture, Color.None) is { } second) second.Position = second.Position with { X = RT_OFFSET_X };

        await CreateHiddenPropsAsync();
        // Reads OutlineTexture, so the target must have been rented by now.
        CreateRTMesh();
        InitRTTargetMaterials();
        await LoadTorso();
    }

    protected override Task Unload()
    {
        // Either target may be null if loading ended early. Both are cleared below, so that none
        // is returned twice.
        RenderTexture?.Return();
        OutlineTexture?.Return();
        RenderTexture = OutlineTexture = null;
        TermRTTargetMaterials();
        return base.Unload();
    }

    protected override void OnLate()
    {
        // Nothing is copied until both dummies exist, or once either is gone.
        if (Torso.Live()?.Node is not { } torso || TorsoRT.Live()?.Node is not { } copy) return;

        // With Torso at (0, -2, 0) the copy stands at (20, -2, 0). Both are children of the same
        // node, so their local positions compare directly.
        copy.Position = torso.Position + new Vector3(RT_OFFSET_X, 0, 0);
        copy.Scale = torso.Scale;
        copy.Rotation = torso.Rotation;
        // Hiding the dummy hides its copy too, so no outline stays behind.
        copy.Active = torso.Running;
    }

    async Task LoadTorso()
    {
        Torso = await TestTorso.CreateAsync(TorsoFolder + "Torso_x2", Node, CENTER_POS, scale: 1);
        // Starts on the same spot as Torso; OnLate moves it aside.
        TorsoRT = await TestTorso.CreateAsync(TorsoFolder + "Torso_x2", Node, CENTER_POS, scale: 1);
        SetObjectBlendParam(Torso.Node, MatRT2NonTgts!);
        // With outlineAct on, the bare copy adds no alpha to the outline target; with it off, the
        // body itself does.
        SetObjectBlendParam(TorsoRT.Node, outlineAct ? MatRT2NonTgts! : MatRT2Targets!);
    }

    /// <summary>What the thumbnails of room pieces stand on and before.</summary>
    async Task CreateHiddenPropsAsync()
    {
        var potRoot = new Node("Pot-Root", Node);
        // The grounds become children of this node, so they move and scale together. Its area of
        // 32 × 32 is far larger than a dummy's 2 × 3, so a touch on the dummy still goes to the
        // dummy.
        Transformer.TapScriptEnable(potRoot, Transformer.Around(Vector2.Zero, new(32, 32)));
        Node[] grounds = [await CreateAsync(Folder + "Ground01", new(0, 0, 1)), await CreateAsync(Folder + "Ground02", new(0, -0.4f, -1))];
        foreach (var ground in grounds) ground.SetParent(potRoot);

        var mask = await CreateAsync(Folder + "EditorMask", new(0, 0, -5));
        var photoFrame = await CreateAsync(Folder + "SkyPhoto", new(0, 0, -5));
        // The pot root is not among these: its grounds sleep, but the node itself is left as it
        // is.
        foreach (var prop in (Node[])[.. grounds, mask, photoFrame, CreateBGMesh(), new("Tree-Fruits", Node)]) prop.Active = false;
    }

    Node? Aim(string name, RenderTarget target, Color clear)
    {
        // Without such a node, or without a camera on it, the caller gets null and nothing paints
        // the target.
        if (Node.Find(name)?.Get<Camera>() is not { } camera) return null;

        camera.Clear = clear;
        camera.Target = target;
        return camera.Node;
    }

    Node CreateBGMesh() => CreateMeshCommon<Image>("Pot-BG", "Varnel/Shader/NonTextureMesh", DarkGray, depth: 12).Node;

    void CreateRTMesh()
    {
        var quad = CreateMeshCommon<Picture>("Mesh-RT", "Varnel/Shader/OutlineSprite", Color.White, depth: -4);
        quad.Node.Layer = OutlineLayer;
        quad.Source = OutlineTexture;
        quad.Material!.Set("_LineActive", outlineAct);
    }

    /// <summary>
    /// The depth is the quad's z. The outline at -4 lies between the mask at -5 and the dummies at
    /// 0; the backdrop is at 12.
    /// </summary>
    T CreateMeshCommon<T>(string name, string shader, Color color, float depth) where T : Drawable, new()
    {
        var quad = new Box(name, Node) { Grow = new(QuadSize), Position = new(0, 0, depth) }.Add<T>();
        quad.Material = new(shader);
        quad.Color = color;
        return quad;
    }
}
