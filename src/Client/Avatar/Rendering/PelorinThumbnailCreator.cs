namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;

/// <summary>Takes one picture of an outfit on a transparent background: a player's icon, or a page of the outfit book.</summary>
public sealed class PelorinThumbnailCreator : IDisposable
{
    const int SettlingFrames = 5;

    static readonly Vector3 Aside = new(0, 10000, 0);

    /// <summary>The height of the picture's middle above the feet, and half of the height that it shows.</summary>
    static readonly (float Middle, float Size) normalFraming = (3, 3.5f), nearFraming = (2.8f, 1.6f);

    readonly Coordinate coordinate;
    readonly bool isTorso;
    readonly RenderTarget target;
    readonly Camera camera;
    float middle;

    /// <param name="isTorso">Shows the clothes on a dummy.</param>
    /// <param name="near">Shows head and shoulders. A tall hat may leave the picture.</param>
    public PelorinThumbnailCreator(Coordinate coordinate, int texSizeX, int texSizeY, bool isTorso, bool near)
    {
        this.coordinate = coordinate;
        this.isTorso = isTorso;
        (middle, var size) = near ? nearFraming : normalFraming;
        target = RenderTarget.Rent(texSizeX, texSizeY);
        camera = OffstageCamera.Create("ThumbnailCamera", Aside, size, reach: 1, target);
    }

    /// <summary>Chooses another middle and size, in the same units, once the avatar is dressed.</summary>
    public Func<Avorin, (float Middle, float Size)>? Reframe { get; init; }

    /// <summary>Null if the creator is disposed meanwhile. Afterwards it is disposed in any case.</summary>
    public async Task<Texture?> CreateTextureAsync()
    {
        using var cleanUp = this;
        var avorin = await (isTorso
            ? AvorinCreator.CreateTorsoAsync(coordinate, camera.Node)
            : AvorinCreator.CreateSingleAsync(coordinate, camera.Node));
        if (camera.Live() == null) return null;

        avorin.Animation.Pause(true);
        avorin.SetScale(1);
        avorin.SetDirection(AvorinDef.Direction.LEFT_DOWN);
        if (Reframe != null) (middle, camera.Size) = Reframe(avorin);
        avorin.Node.Position = new(0, -middle, 0);
        await Wait.Frames(SettlingFrames);
        return camera.Live() == null ? null : target.Read();
    }

    /// <summary>The picture as a PNG file. Null if it fails, which may cost the player a save but not the outfit.</summary>
    public async Task<byte[]?> CreatePngAsync()
    {
        try
        {
            var texture = await CreateTextureAsync();
            var png = texture?.ToPng();
            texture?.Destroy();
            return png;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Error($"No picture of the outfit: {failure}");
            return null;
        }
    }

    public void Dispose()
    {
        camera.Node.Destroy();
        target.Return();
    }
}
