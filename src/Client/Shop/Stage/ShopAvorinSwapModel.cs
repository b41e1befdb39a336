namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using static FashionABAvorinSelectType;

/// <summary>
/// Knows which avatar is in the stage's centre and which a swap brings in, and keeps a picture of each. The gachas A and B swap only
/// among their own models: the avatars 0 and 2, and the avatars 1 and 3.
/// </summary>
public sealed class ShopAvorinSwapModel : Thing, IDisposable
{
    const int ThumbnailSide = 200;

    readonly List<AvorinThubnail> thumbnails = [];
    int currentSelectedAvorinIndex;
    FashionABAvorinSelectType currentFashionA, currentFashionB;

    public int ThumbnailCount => thumbnails.Count;

    int OtherA => currentFashionA == One ? 2 : 0;
    int OtherB => currentFashionB == One ? 3 : 1;
    bool HasOneB => ThumbnailCount is 2 or 3;

    public static async Task<Texture?> CreateThumbnailAsync(Coordinate coordinate)
    {
        using var creator = new PelorinThumbnailCreator(coordinate, ThumbnailSide, ThumbnailSide, isTorso: false, near: true);
        return await creator.CreateTextureAsync();
    }

    /// <summary>The avatars count at once; the task ends when their pictures are taken.</summary>
    public Task Setup(IEnumerable<DressupAvorin> avorins)
    {
        var added = avorins.Select(avorin => new AvorinThubnail(avorin)).ToList();
        thumbnails.AddRange(added);
        return Task.WhenAll(added.Select(ShootAsync));
    }

    public Task ResetThumbnail()
    {
        currentSelectedAvorinIndex = 0;
        return Task.WhenAll(thumbnails.Select(ShootAsync));
    }

    public int GetCurrentAvorinIndex() => currentSelectedAvorinIndex;

    public int GetCurrentAvorinIndex(GachaType type) => type switch
    {
        GachaType.FashionA => 2 - OtherA,
        GachaType.FashionB => ThumbnailCount == 3 ? 1 : 4 - OtherB,
        _ => currentSelectedAvorinIndex,
    };

    public int GetNextAvorinIndex(GachaType type) => GetNextAvorinIndex(currentSelectedAvorinIndex, type);

    /// <summary>For a gacha with only one model, that one becomes the centre.</summary>
    public int GetNextAvorinIndex(int currentAvorinIndex, GachaType type)
    {
        switch (type)
        {
            case GachaType.FashionB when HasOneB:
                SelectB(1);
                return 1;
            case GachaType.FashionA when ThumbnailCount <= 2:
                SelectA(0);
                return currentAvorinIndex;
            case GachaType.FashionB: return OtherB;
            case GachaType.FashionA: return OtherA;
            default: return After(currentAvorinIndex);
        }
    }

    public int GetPrevAvorinIndex(int currentPelorinIndex, GachaType type) => type switch
    {
        GachaType.FashionA => OtherA,
        GachaType.FashionB => OtherB,
        _ => (currentPelorinIndex == 0 ? ThumbnailCount : currentPelorinIndex) - 1,
    };

    /// <summary>Swaps.</summary>
    public void UpdateAvorinIndex(GachaType type)
    {
        if (type == GachaType.FashionA) SelectA(ThumbnailCount == 2 ? 0 : OtherA);
        else if (type == GachaType.FashionB) SelectB(HasOneB ? 1 : OtherB);
        else currentSelectedAvorinIndex = After(currentSelectedAvorinIndex);
    }

    /// <summary>The picture of the avatar that follows this one; null leaves the button's face plain.</summary>
    public Texture? GetThubnail(int currentAvorinIndex, GachaType type) => currentAvorinIndex < ThumbnailCount
        ? thumbnails.ElementAtOrDefault(GetNextAvorinIndex(currentAvorinIndex, type))?.Thumbnail
        : null;

    /// <summary>Takes a new picture of the avatar that leaves the centre, if it has tried something on.</summary>
    public void UpdateThumbnail(int nextPelorinIndex, GachaType type)
    {
        if (nextPelorinIndex >= ThumbnailCount) return;

        var leaving = thumbnails.ElementAtOrDefault(GetPrevAvorinIndex(nextPelorinIndex, type));
        if (leaving is { IsChangePrevCoord: true }) ShootAsync(leaving).Forget(Gone);
    }

    /// <summary>Frees the pictures.</summary>
    public void Dispose() => Destroy();

    int After(int index) => ThumbnailCount == 0 ? index + 1 : (index + 1) % ThumbnailCount;

    void SelectA(int index)
    {
        currentSelectedAvorinIndex = index;
        currentFashionA = index == 0 ? One : Two;
    }

    void SelectB(int index)
    {
        currentSelectedAvorinIndex = index;
        currentFashionB = index == 1 ? One : Two;
    }

    async Task ShootAsync(AvorinThubnail entry)
    {
        entry.PrevCoord = entry.Avorin.Coordinate.Clone();
        var picture = await CreateThumbnailAsync(entry.PrevCoord);
        entry.Thumbnail = picture;

        // The one before stays as long, since the button may still show it.
        if (picture is not null) Gone.Register(picture.Destroy);
        Gone.ThrowIfCancellationRequested();
    }

    sealed class AvorinThubnail(DressupAvorin avorin)
    {
        public DressupAvorin Avorin => avorin;
        public Texture? Thumbnail { get; set; }

        /// <summary>The outfit that the picture shows.</summary>
        public Coordinate? PrevCoord { get; set; }

        public bool IsChangePrevCoord => !avorin.Coordinate.Equals(PrevCoord);
    }
}
