namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Room;

/// <summary>
/// Shoots a story in the room that is on the screen: it furnishes the room as the story says, poses avatars of its own in it,
/// and puts everything back. The caller covers the room meanwhile, and starts one shot at a time.
/// </summary>
/// <param name="fureaiPhotoPauseTemplate">Poses the second pair beside a contact item.</param>
public sealed partial class PhotoStudio(
    IAppHandlers handlers, AssetHandler assetHandler, IPotController avorinController, CellMap cellMap, PotLayouter potLayouter,
    TimelineService? fureaiPhotoPauseTemplate) : AbstractHandler(handlers)
{
    public const int PhotoWidth = 1024, PhotoHeight = 1024;

    const int WaitMilliSeconds = 200, WaitMilliSecondsFureiai = 500;
    const double FreeDelay = 0.5;

    Avorin[] avorins = [];
    Camera? currentCamera;
    Node? shadowTemplate;

    /// <summary>The photo belongs to the caller.</summary>
    public Task<Texture> ToShoot(StoryInfo story) => ToShoot(Master.PhotoPause.GetOrDefault(story.PauseId), story, isDebug: false);

    /// <summary>Any pose with any outfits. The room keeps the furniture of the shot.</summary>
    /// <param name="coordinates">The second pair of four; without them the player's own pair comes twice.</param>
    public Task<Texture> ToShootDebug(
        MemoriesPhotoInfo info, bool four, IReadOnlyList<Coordinate>? coordinates, IReadOnlyList<PotEquipItem>? potItems)
    {
        var own = UserModel.Fashion.Coordinates;
        var contactItem = info.PauseType == MemoriesPauseType.CareFureai
            ? Shuffled(potLayouter.GetTimelineObjects()).FirstOrDefault()
            : null;
        var target = contactItem?.ItemId ?? RoomSlots.StarterItems[0].ItemId;
        var goods = Enumerable.Range(0, 3).Select(index => new FleaMarketItemInfo { ItemId = target, Price = 999999, SoldOut = index > 0 });
        var story = new StoryInfo
        {
            DisplayInfo = new()
            {
                CoordinateList = { four ? own.Concat(coordinates is { Count: > 0 } ? coordinates : own) : own },
                PotItemList = { potItems ?? UserModel.Pot.GetLayouts() },
                TargetItemId = target,
            },
            FleaMarketInfo = new() { DisplayList = { goods } },
        };
        return ToShoot(info, story, isDebug: true);
    }

    async Task<Texture> ToShoot(MemoriesPhotoInfo? info, StoryInfo story, bool isDebug)
    {
        shadowTemplate ??= await Bundle.Builtin.LoadAsync<Node>(ShadowPath).WaitAsync(Gone);

        avorinController.StopAgent();
        ScaleRoomAvorins(new(0, 1, 1));
        potLayouter.Push(ItemType.Tree);
        try
        {
            await BuildSetAsync(story.DisplayInfo);
            return await TryCreatePausePhotoAsync(info, story) ?? await CreateFallbackPhotoAsync();
        }
        finally
        {
            foreach (var avorin in avorins) avorin.Node.Destroy();
            currentCamera?.Node.Destroy();
            avorins = [];
            currentCamera = null;
            if (!Gone.IsCancellationRequested) await RestoreRoomAsync(isDebug);
            FreeSetAsync().Forget(Gone);
        }
    }

    /// <summary>Freeing stops the program for some frames, so it waits until the photo is on show.</summary>
    async Task FreeSetAsync()
    {
        await Wait.Seconds(FreeDelay, Gone);
        await Bundle.FreeUnusedAsync();
    }

    async Task BuildSetAsync(DisplayInfo display)
    {
        avorins = await AvorinCreator.CreateAsync(display.CoordinateList, parent: null);
        Gone.ThrowIfCancellationRequested();
        await potLayouter.CreateAsync(display.PotItemList, includeSelfMotion: true).WaitAsync(Gone);
        potLayouter.RemoveFixedItem(ItemType.Frame);
        potLayouter.DisplayAllItems(skipStart: true);
        await Wait.Frames(1, Gone);

        potLayouter.UpdateAnimationsRandom();
        var petCell = FindRandomPosition(1, ItemType.SelfMotion, anyCell: true)[0];
        potLayouter.ChangeSelfMotionPosition(IsometricProjection.ToScreenSpace(petCell).Flat());
        foreach (var avorin in avorins)
        {
            avorin.SetOffsetPosition(0, 0, 0.2f);
            avorin.UpdateAnimationsRandom();
        }
    }

    async Task<Texture?> TryCreatePausePhotoAsync(MemoriesPhotoInfo? info, StoryInfo story)
    {
        try
        {
            return info == null ? null : await CreatePausePhoto(info, story);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Note($"The pose {info!.Id} gives way to a free one: {failure.Message}");
            return null;
        }
    }

    /// <summary>A failed pose may have seated the avatars anywhere.</summary>
    Task<Texture> CreateFallbackPhotoAsync()
    {
        foreach (var avorin in avorins) avorin.Node.SetParent(null);
        return CreateRandomPausePhoto(anims: [], new Clip?[avorins.Length], together: false, ItemType.None, anyCell: true);
    }

    async Task RestoreRoomAsync(bool isDebug)
    {
        ScaleRoomAvorins(Vector3.One);
        avorinController.StartAgent();
        potLayouter.RemoveFixedItem(ItemType.Tree);
        potLayouter.RemoveFixedItem(ItemType.SelfMotion);
        potLayouter.Pop(ItemType.Tree);
        await potLayouter.CreateAsync(isDebug ? [.. potLayouter.CurrentEquipItems] : UserModel.Pot.GetLayouts()).WaitAsync(Gone);
        potLayouter.DisplayAllItems(skipStart: true);
    }

    void ScaleRoomAvorins(Vector3 scale)
    {
        foreach (var avorin in avorinController.GetAvorins()) avorin.Node.Scale = scale;
    }

    /// <summary>It stays disabled, or it would paint on the screen.</summary>
    Camera CreateCamera()
    {
        if (currentCamera != null) return currentCamera;

        currentCamera = new Node("MemoriesCamera").Add<Camera>();
        currentCamera.Enabled = false;
        currentCamera.Clear = Color.Black;
        currentCamera.Hides = [PotLayouter.InterfaceLayer];
        currentCamera.Aspect = (float)PhotoWidth / PhotoHeight;
        currentCamera.Near = -2;
        currentCamera.Far = 100;
        return currentCamera;
    }

    /// <summary>Lets the pose settle, then paints it once.</summary>
    async Task<Texture> CreatePhotoAsync(int waitMilliSeconds = WaitMilliSeconds)
    {
        await Wait.Seconds(waitMilliSeconds / 1000.0, Gone);

        var camera = CreateCamera();
        var target = camera.Target = RenderTarget.Rent(PhotoWidth, PhotoHeight);
        try
        {
            camera.Render();
            return target.CreateNestavelTexture();
        }
        finally
        {
            camera.Target = null;
            target.Return();
        }
    }

    Task<Clip?[]> LoadClipsAsync(IEnumerable<string> names) =>
        Task.WhenAll(names.Select(name => assetHandler.Animation.LoadAsync(name, "").FirstAsync())).WaitAsync(Gone);

    async Task<Clip[]> LoadPoseClipsAsync(IReadOnlyList<string> names) =>
        [.. (await LoadClipsAsync(names)).Select((clip, index) => clip ?? throw new InvalidDataException($"No clip '{names[index]}'"))];

    /// <summary>Loads what the clips of a timeline put into the avatars' hands.</summary>
    Task PreloadAnimationObjectAsync(IEnumerable<string> paths) => Task.WhenAll(paths.Distinct()
        .Select(path => path.Split('@')).Where(parts => parts.Length == 3)
        .Select(parts => assetHandler.Animation.LoadObject(parts[2]).FirstAsync())).WaitAsync(Gone);
}
