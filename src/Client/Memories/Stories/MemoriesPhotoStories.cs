namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto.Memories;

/// <summary>
/// Plays the day's photos as a slide show, which a held finger pauses. It covers the whole screen, since they are shot in the room behind it.
/// </summary>
[Screen(SubLayerType.MemoriesPhotoStories, LayerType.Middle, LayerStyle.Sheet)]
public sealed class MemoriesPhotoStories : AbstractStoryLayer
{
    const double NextTime = 5;

    [FromTemplate] PhotoStoriesInput input = null!;
    [FromTemplate] Node contentRoot = null!, errorRoot = null!, leftPageArraw = null!, rightPageArraw = null!;
    [FromTemplate] Image pagerItemTemplate = null!;
    [FromTemplate] Q7Button downloadButton = null!, visitButton = null!, uploadButton = null!, removeButton = null!;
    [FromTemplate] Label uploadLabel = null!, limit = null!;

    readonly Signal<string> openProfile = new();

    /// <summary>The filled part of each photo's bar.</summary>
    List<Box> pagerItems = [];
    Func<int, StoryInfo?> getInfo = _ => null;
    Func<bool> isRunning = () => false;
    bool isTutorial;

    /// <summary>Once the last photo has run out, this is their number.</summary>
    int currentIndex;

    double currentDeltaTime;

    public Observable<StoryInfo> UploadObservable => CurrentAt(uploadButton);
    public Observable<StoryInfo> RemoveObservable => CurrentAt(removeButton);
    public Observable<StoryInfo> SavePhotoObservable => CurrentAt(downloadButton);
    public Observable<string> OpenProfileObservable => openProfile;
    public Observable<Unit> RandomVisitObservable => visitButton.Clicked;

    int ShownIndex => Math.Max(0, Math.Min(currentIndex, pagerItems.Count - 1));

    /// <param name="isRunning">The photos turn only meanwhile.</param>
    public void PlayStory(
        int count, int startIndex, Func<StoryInfo, Task<Texture?>> getPhoto, Func<int, StoryInfo?> getInfo, Func<bool> isRunning)
    {
        GetPhoto = getPhoto;
        this.getInfo = getInfo;
        this.isRunning = isRunning;
        currentIndex = startIndex;
        Refresh(count);
    }

    /// <summary>One photo, which can only be saved.</summary>
    public void PlayTutorial(Func<StoryInfo, Task<Texture?>> getPhoto, Func<int, StoryInfo?> getInfo)
    {
        isTutorial = true;
        downloadButton.Node.Active = leftPageArraw.Active = false;
        PlayStory(count: 1, startIndex: 0, getPhoto, getInfo, isRunning);
    }

    /// <summary>Stays on its page, or goes to the last one.</summary>
    public void Refresh(int count)
    {
        contentRoot.Active = count > 0;
        uploadButton.Node.Active = removeButton.Node.Active = count > 0 && !isTutorial;
        errorRoot.Active = count == 0;
        pagerItems = pagerItemTemplate.Repeat(Enumerable.Range(0, isTutorial ? 0 : count))
            .ConvertAll(bar => (Box)bar.Widget.Node.Find("fill")!);
        currentIndex = ShownIndex;
        ShowPage();
        StartAsync().Forget(Gone);
    }

    /// <summary>Shows what has changed about a story, unless the page has turned meanwhile.</summary>
    public void UpdateInfo(StoryInfo info)
    {
        if (info != getInfo(ShownIndex)) return;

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

    /// <summary>Nothing turns under a finger, so that a button does what it does to the photo that was touched for.</summary>
    protected override void OnUpdate()
    {
        if (currentIndex >= pagerItems.Count || !HasPhoto || Touches.Now.Count > 0 || !isRunning()) return;

        currentDeltaTime = Math.Min(currentDeltaTime + Time.Delta, NextTime);
        Fill(pagerItems[currentIndex], currentDeltaTime / NextTime);
        if (currentDeltaTime >= NextTime) Turn(1);
    }

    Observable<StoryInfo> CurrentAt(Q7Button button) => button.Clicked.Select(_ => getInfo(ShownIndex)).WhereNotNull();

    /// <summary>No shot begins before the room is covered.</summary>
    async Task StartAsync()
    {
        await WaitTransition();
        if (this.Live() == null || IsClosing) return;

        uploadButton.Node.Active |= isTutorial;
        Develop();
    }

    void Turn(int step)
    {
        if (isTutorial || !IsStill) return;

        currentDeltaTime = 0;
        if (currentIndex + step < 0) return;

        currentIndex = Math.Min(currentIndex + step, pagerItems.Count);
        ShowPage();
        Develop();
    }

    void ShowPage()
    {
        foreach (var (index, fill) in pagerItems.Index()) Fill(fill, index < currentIndex ? 1 : 0);
        rightPageArraw.Active = currentIndex < pagerItems.Count;
        if (getInfo(currentIndex) is { } info) UpdateInfo(info);
    }

    static void Fill(Box fill, double share)
    {
        fill.Active = share > 0;
        fill.AnchorMax = fill.AnchorMax with { X = (float)share };
    }

    void Develop()
    {
        if (getInfo(currentIndex) is not { } info) return;

        currentDeltaTime = 0;
        ShowPhotoAsync(info).Forget(Gone);
    }
}
