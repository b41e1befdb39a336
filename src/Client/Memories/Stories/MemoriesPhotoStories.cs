namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto.Memories;

/// <summary>
/// Plays the day's photos as a slide show, which a held finger pauses. One that isn't saved yet stays until the player turns it, so that no
/// press can mean another. It covers the whole screen, since they are shot in the room behind it.
/// </summary>
[Screen(SubLayerType.MemoriesPhotoStories, LayerType.Middle, LayerStyle.Sheet)]
public sealed class MemoriesPhotoStories : AbstractStoryLayer
{
    const double NextTime = 5;

    /// <summary>A press so soon after a photo has turned by itself still means the one before.</summary>
    const double SeenAfter = 0.4;

    [FromTemplate] PhotoStoriesInput input = null!;
    [FromTemplate] Node contentRoot = null!, errorRoot = null!, leftPageArraw = null!, rightPageArraw = null!;
    [FromTemplate] Image pagerItemTemplate = null!;
    [FromTemplate] Q7Button downloadButton = null!, visitButton = null!, uploadButton = null!, removeButton = null!;
    [FromTemplate] Label uploadLabel = null!, limit = null!;

    readonly Signal<string> openProfile = new();

    /// <summary>The filled part of each photo's bar.</summary>
    List<Box> pagerItems = [];
    Func<int, StoryInfo?> getInfo = _ => null;
    Func<bool> isOnTop = () => false;
    int currentIndex;
    double currentDeltaTime;
    bool hasTurnedItself;

    public Observable<StoryInfo> UploadObservable => CurrentAt(uploadButton);
    public Observable<StoryInfo> RemoveObservable => CurrentAt(removeButton);
    public Observable<StoryInfo> SavePhotoObservable => downloadButton.Clicked
        .Select(_ => getInfo(hasTurnedItself && currentDeltaTime < SeenAfter ? currentIndex - 1 : currentIndex)).WhereNotNull();
    public Observable<string> OpenProfileObservable => openProfile;
    public Observable<Unit> RandomVisitObservable => visitButton.Clicked;

    /// <param name="isOnTop">The show waits while anything lies above it.</param>
    public void PlayStory(
        int count, int startIndex, Func<StoryInfo, Task<Texture?>> getPhoto, Func<int, StoryInfo?> getInfo, Func<bool> isOnTop)
    {
        GetPhoto = getPhoto;
        this.getInfo = getInfo;
        this.isOnTop = isOnTop;
        currentIndex = startIndex;
        Refresh(count);
    }

    /// <summary>Stays on its page, or goes to the last one.</summary>
    public void Refresh(int count)
    {
        contentRoot.Active = uploadButton.Node.Active = removeButton.Node.Active = count > 0;
        errorRoot.Active = count == 0;
        pagerItems = pagerItemTemplate.Repeat(Enumerable.Range(0, count)).ConvertAll(bar => (Box)bar.Widget.Node.Find("fill")!);
        currentIndex = Math.Clamp(currentIndex, 0, Math.Max(0, count - 1));
        UpdateIndex();
        StartAsync().Forget(Gone);
    }

    /// <summary>Its time begins anew. A photo that was just saved would turn at once.</summary>
    public void UpdateInfo(StoryInfo info)
    {
        currentDeltaTime = 0;
        hasTurnedItself = false;
        ShowTexts(info, openProfile.Raise);
        uploadButton.Interactable = removeButton.Interactable = !info.IsUploaded;
        uploadLabel.Text = info.IsUploaded ? "アルバムに保存済" : "アルバムに保存";
        limit.Text = info.IsUploaded ? "アルバムでいつでも見られます" : "フォトは撮影から24時間でここから消えます";
    }

    protected override Task OnOpen()
    {
        input.ClickLeft.Subscribe(_ => Turn(-1)).AddTo(this);
        input.ClickRight.Subscribe(_ => Turn(1)).AddTo(this);
        return base.OnOpen();
    }

    protected override void OnUpdate()
    {
        if (currentIndex >= pagerItems.Count || !HasPhoto || Touches.Now.Count > 0 || !isOnTop()) return;

        currentDeltaTime = Math.Min(currentDeltaTime + Time.Delta, NextTime);
        var turns = currentIndex < pagerItems.Count - 1 && getInfo(currentIndex) is { IsUploaded: true };
        Fill(pagerItems[currentIndex], turns ? currentDeltaTime / NextTime : 1);
        if (!turns || currentDeltaTime < NextTime) return;

        var shown = currentIndex;
        Turn(1);
        hasTurnedItself = currentIndex != shown;
    }

    Observable<StoryInfo> CurrentAt(Q7Button button) => button.Clicked.Select(_ => getInfo(currentIndex)).WhereNotNull();

    /// <summary>No shot begins before the room is covered.</summary>
    async Task StartAsync()
    {
        await WaitTransition();
        if (this.Live() != null && !IsClosing) Develop();
    }

    void Turn(int step)
    {
        if (!IsStill || currentIndex + step >= pagerItems.Count) return;

        currentDeltaTime = 0;
        if (currentIndex + step < 0) return;

        currentIndex += step;
        UpdateIndex();
        Develop();
    }

    void UpdateIndex()
    {
        foreach (var (index, fill) in pagerItems.Index()) Fill(fill, index < currentIndex ? 1 : 0);
        leftPageArraw.Active = currentIndex > 0;
        rightPageArraw.Active = currentIndex < pagerItems.Count - 1;
        if (getInfo(currentIndex) is { } info) UpdateInfo(info);
    }

    static void Fill(Box fill, double share)
    {
        fill.Active = share > 0;
        fill.Grow = fill.Grow with { X = (float)share * ((Box)fill.Parent!).Rect.Width };
    }

    void Develop()
    {
        if (getInfo(currentIndex) is { } info) ShowPhotoAsync(info).Forget(Gone);
    }
}
