namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;

/// <summary>
/// Builds a layout out of sight and paints it into a texture: the thumbnail of a saved room, or a picture of the whole room.
/// </summary>
public sealed class PotOverviewTextureCreator : IDisposable
{
    readonly IReadOnlyList<PotEquipItem> items;
    readonly AssetHandler assetHandler;
    readonly Node parent = new("ThumbnaliParent");
    Task<RenderTarget?>? building;

    /// <summary>For a thumbnail.</summary>
    public PotOverviewTextureCreator(IReadOnlyList<PotEquipItem> items, AssetHandler assetHandler)
        : this(texSizeX: 180, texSizeY: 320, createPosition: 10000, orthoSize: 13, items, assetHandler) { }

    /// <param name="createPosition">The height at which the room is built. At 0 the camera sees the room that stands there.</param>
    public PotOverviewTextureCreator(
        int texSizeX, int texSizeY, float createPosition, float orthoSize, IReadOnlyList<PotEquipItem> items, AssetHandler assetHandler)
    {
        this.items = items;
        this.assetHandler = assetHandler;
        RenderTexture = RenderTarget.Rent(texSizeX, texSizeY);
        parent.Position = new(0, createPosition, 0);
        Camera = new Node("ThumbnailCamera", parent).Add<Camera>();
        Camera.Target = RenderTexture;
        Camera.Clear = Color.White;
        Camera.Size = orthoSize;
        Camera.Near = -20;
        Camera.Far = 20;
        Camera.Depth = -1;
    }

    public Camera Camera { get; }
    public RenderTarget RenderTexture { get; }
    public PotLayouter? Layouter { get; private set; }

    /// <summary>Builds the room with its items hidden. Null if this was disposed meanwhile.</summary>
    public Task<RenderTarget?> CreateAsync() => building ??= BuildAsync();

    /// <summary>A new opaque picture, which the caller owns.</summary>
    public async Task<Texture> ShotAsync()
    {
        if (building is null)
        {
            await CreateAsync();
            Layouter?.DisplayAllItems(skipStart: false);
        }
        await CreateAsync();
        await Wait.Frames(1);
        return RenderTexture.CreateNestavelTexture();
    }

    public void Dispose()
    {
        Layouter?.Dispose();
        Layouter = null;
        parent.Destroy();
        RenderTexture.Return();
    }

    async Task<RenderTarget?> BuildAsync()
    {
        Layouter = new(Camera.Size, layoutMode: true, parent, frameParent: parent, assetHandler);
        await Layouter.CreateAsync(items, includeSelfMotion: true);
        await Wait.Frames(1);
        return RenderTexture.Live();
    }
}
