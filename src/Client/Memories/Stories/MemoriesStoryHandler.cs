namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Room;
using TutorialClient = Varnel.Ostrel.Proto.Tutorial.Tutorial.TutorialClient;

/// <summary>The day's photos. The server only describes them; this shoots each once, and shows them in the viewer or the popup.</summary>
public sealed partial class MemoriesStoryHandler : AbstractHandler
{
    const int EncodeQuality = 99;

    /// <summary>While one of them is the topmost page, the show runs.</summary>
    static readonly SubLayerType[] runningBelow =
    [
        SubLayerType.MemoriesPhotoStories, SubLayerType.MemoriesPhotoSaveLimitError, SubLayerType.MemoriesPhotoSaveLockLimitError,
    ];

    static readonly MemoriesPauseType[] posesOfFour =
    [
        MemoriesPauseType.Unique4, MemoriesPauseType.Random4, MemoriesPauseType.GiveWaterOther, MemoriesPauseType.GivenWater,
        MemoriesPauseType.HarvestOther, MemoriesPauseType.Harvested,
    ];

    readonly AssetHandler asset;
    readonly AwsFileUploader fileUploader;
    readonly PhotoStudio studio;
    readonly Func<Task>? stopPotAsync;
    readonly PhotoAttributeService attributeService;
    readonly Dictionary<string, Texture> textures = [];
    readonly Signal<Unit> randomVisit = new();
    readonly Signal<Action> openAlbum = new();
    readonly Signal<string> openProfile = new();

    List<StoryInfo> stories = [];
    int photoCount, photoLockCount;

    /// <summary>
    /// Not after the server has refused to tell, or a save whose reply may have been lost. A photo too many would cost the player the oldest.
    /// </summary>
    bool isCountKnown;

    MemoriesPhotoStories? storiesDisplay;
    StoryInfo? pickupPhotoStory;
    bool isShooting, isHeld;

    /// <summary>For the own room.</summary>
    public MemoriesStoryHandler(
        IAppHandlers handlers, AssetHandler asset, AwsFileUploader fileUploader, PotOperator room, TimelineService fureaiPauseTemplate)
        : this(handlers, asset, fileUploader, room.AvorinController, room.CellMap, room.PotLayouter, fureaiPauseTemplate) =>
        stopPotAsync = room.StopAnimationAsync;

    /// <summary>For any room.</summary>
    public MemoriesStoryHandler(
        IAppHandlers handlers, AssetHandler asset, AwsFileUploader fileUploader, IPotController avorinController, CellMap cellMap,
        PotLayouter potLayouter, TimelineService? fureaiPauseTemplate = null) : base(handlers)
    {
        this.asset = asset;
        this.fileUploader = fileUploader;
        attributeService = new PhotoAttributeService(handlers, inventory: null).AddTo(this);
        studio = new PhotoStudio(handlers, asset, avorinController, cellMap, potLayouter, fureaiPauseTemplate).AddTo(this);
    }

    public Observable<Unit> RandomVisitObservable => randomVisit;

    /// <summary>The player wants to make room in the album. The action is to run when they have left it.</summary>
    public Observable<Action> OpenAlbumObservable => openAlbum;

    public Observable<string> OpenProfileObservable => openProfile;

    /// <summary>The viewer, while it is open.</summary>
    public Node? StoriesRoot => storiesDisplay.Live()?.Node;

    public Node? CommentInputRoot => attributeService.CommentInputRoot;

    /// <param name="newStory">Begins at the first story that the player hasn't seen.</param>
    /// <param name="isTutorial">The guide to the first photo is under way, for which the server makes one.</param>
    public async Task OpenStories(bool newStory, bool isTutorial)
    {
        if (!isTutorial && !IsRelease(UserModel.Account.Mycode)) return;

        Clear();
        var isReady = !isTutorial
            || await Network.TryCallAsync(to => new TutorialClient(to).CreateTutorialStoriesAsync(new Empty())) != null;
        if (await Network.TryCallAsync(to => new Photo.PhotoClient(to).StoriesAsync(new Empty())) is not { } info) return;

        // The guide would praise an empty page. Its button can be tapped again.
        if (!isReady && info.List.Count == 0) return;

        photoCount = info.PhotoCount;
        photoLockCount = info.LockCount;
        isCountKnown = true;
        stories = [.. info.List];

        var viewer = await OpenAsync<MemoriesPhotoStories>();
        if (viewer != storiesDisplay) Listen(viewer);
        storiesDisplay = viewer;
        var start = newStory ? Math.Max(0, stories.FindIndex(story => story.IsNew)) : 0;
        if (isTutorial) viewer.PlayTutorial(CreatePhoto, GetInfo);
        else viewer.PlayStory(stories.Count, start, CreatePhoto, GetInfo, IsShowRunning);
        await UserModel.Notice.RemoveAsync(NoticeType.MemoriesStories);
    }

    /// <summary>Shoots the pickup photo while the room is still covered. A room can be entered without it.</summary>
    public async Task PreShootPickupPhoto()
    {
        var reply = await Network.TryCallAsync(to => new Photo.PhotoClient(to).PickupAsync(new Empty()));
        if (reply?.PickupPhoto is { } story && await CreatePhoto(story) != null) pickupPhotoStory = story;
    }

    /// <summary>Ends when the popup has closed, or at once if there is no photo for it.</summary>
    public async Task OpenPickupPhotoAsync()
    {
        if (pickupPhotoStory is not { } story) return;

        var popup = await OpenAsync<MemoriesPhotoPickup>();
        popup.Setup(story, CreatePhoto, openProfile.Raise);
        await popup.WaitClosedAsync(Gone);
    }

    /// <summary>A story's photo, which stays this handler's. Null if it can't be shot.</summary>
    public async Task<Texture?> CreatePhoto(StoryInfo info)
    {
        if (textures.TryGetValue(info.MemoriesStoryId, out var known)) return known;

        try
        {
            return await InTurnAsync(async () =>
                textures[info.MemoriesStoryId] = textures.GetValueOrDefault(info.MemoriesStoryId) ?? await LoadOrShootAsync(info));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Error($"The photo of the pose {info.PauseId} can't be shot: {failure}");
            return null;
        }
    }

    /// <summary>Any pose; nothing is kept, and the photo belongs to the caller.</summary>
    public Task<Texture> CreatePhotoToDebug(
        MemoriesPhotoInfo info, IReadOnlyList<Coordinate>? coordinates, IReadOnlyList<PotEquipItem>? potItems)
    {
        var four = posesOfFour.Contains(info.PauseType) || (info.PauseType == MemoriesPauseType.CareFureai && Dice.Next(0, 2) == 0);
        return InTurnAsync(() => studio.ToShootDebug(info, four, coordinates, potItems));
    }

    /// <summary>Tells the player if their own photos aren't open yet.</summary>
    public bool IsRelease(string mycode) => mycode != UserModel.Account.Mycode || Service.Tutorial.PassMemories();

    /// <summary>Takes the photos with a player who was just blocked out of the viewer. The server would refuse to save them.</summary>
    public void UpdateOnBlock(string mycode)
    {
        if (stories.RemoveAll(story => story.CompanionUserInfo?.Mycode == mycode) > 0) Refresh();
    }

    protected override void OnDispose() => Clear();

    StoryInfo? GetInfo(int index) => stories.ElementAtOrDefault(index);

    bool IsShowRunning() => !isHeld && Array.Exists(runningBelow, top => LayerHandler.IsTopLayer(LayerType.Middle, top));

    void Listen(MemoriesPhotoStories viewer)
    {
        viewer.UploadObservable.SubscribeFlow(story => OnUploadAsync(viewer, story)).AddTo(viewer);
        viewer.RemoveObservable.SubscribeFlow(story => HoldShowAsync(OnRemoveAsync(story))).AddTo(viewer);
        viewer.SavePhotoObservable.SubscribeFlow(story => HoldShowAsync(SavePhotoToLocalAsync(story))).AddTo(viewer);
        viewer.RandomVisitObservable.Subscribe(randomVisit.Raise).AddTo(viewer);
        viewer.OpenProfileObservable.Subscribe(openProfile.Raise).AddTo(viewer);
    }

    async Task HoldShowAsync(Task work)
    {
        isHeld = true;
        try
        {
            await work;
        }
        finally
        {
            isHeld = false;
        }
    }

    /// <summary>A shot takes the whole room apart, so no two may overlap.</summary>
    async Task<Texture> InTurnAsync(Func<Task<Texture>> shoot)
    {
        while (isShooting) await Wait.Frames(1, Gone);

        isShooting = true;
        try
        {
            return await shoot();
        }
        finally
        {
            isShooting = false;
        }
    }

    async Task<Texture> LoadOrShootAsync(StoryInfo info)
    {
        var date = TimeExtention.Local(info.CreateDate);
        if (asset.PhotoImage.LoadTexture(info.MemoriesStoryId, date) is { } kept) return kept;

        if (stopPotAsync != null) await stopPotAsync().WaitAsync(Gone);
        var photo = await studio.ToShoot(info);
        KeepAsync(info.MemoriesStoryId, date, photo).Forget();
        return photo;
    }

    async Task KeepAsync(string id, DateTime date, Texture photo)
    {
        try
        {
            asset.PhotoImage.SaveTexture(id, date, await photo.ToJpegAsync(EncodeQuality));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Note($"The photo lasts only as long as the room is open: {failure.Message}");
        }
    }

    void Refresh()
    {
        Clear();
        storiesDisplay.Live()?.Refresh(stories.Count);
    }

    void Clear()
    {
        foreach (var texture in textures.Values) texture.Destroy();
        textures.Clear();
    }
}
