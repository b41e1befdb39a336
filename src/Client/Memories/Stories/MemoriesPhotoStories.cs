namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto.Memories;

/// <summary>Plays the day's photos as a slide show. It covers the whole screen, since they are shot in the room behind it.</summary>
[Screen(SubLayerType.MemoriesPhotoStories, LayerType.Middle, LayerStyle.Sheet)]
public sealed class MemoriesPhotoStories : AbstractStoryLayer
{
    const double NextTime = 5;

    /// <summary>Seconds in which a touch still means the photo that the show has just turned away from, and a mouse has an aim.</summary>
    const double Reaction = 0.4;

    [FromTemplate] PhotoStoriesInput input = null!;
    [FromTemplate] Node contentRoot = null!, errorRoot = null!, leftPageArraw = null!, rightPageArraw = null!;
    [FromTemplate] Image pagerItemTemplate = null!;
    [FromTemplate] Q7Button downloadButton = null!, visitButton = null!, uploadButton = null!, removeButton = null!;
    [FromTemplate] Label uploadLabel = null!, limit = null!;

    readonly Signal<string> openProfile = new();

    List<Box> pagerItems = [];
    Func<int, StoryInfo?> getInfo = _ => null;
    bool isTutorial, hold, isCovered;

    /// <summary>Once the last story has run out, this is the number of pages.</summary>
    int currentIndex;

    double currentDeltaTime;
    double turnedItselfAt = double.NegativeInfinity;
    Vector2 mouse;
    double mouseMovedAt = double.NegativeInfinity;

    public Observable<StoryInfo> UploadObservable => CurrentAt(uploadButton);
    public Observable<StoryInfo> RemoveObservable => CurrentAt(removeButton);

    /// <summary>The show pauses until <see cref="Resume"/>, as it does for <see cref="OpenProfileObservable"/>.</summary>
    public Observable<StoryInfo> SavePhotoObservable => CurrentAt(downloadButton).Do(_ => Pause());

    public Observable<string> OpenProfileObservable => openProfile.Do(_ => Pause());
    public Observable<Unit> RandomVisitObservable => visitButton.Clicked;

    int ShownIndex => Math.Max(0, Math.Min(currentIndex, pagerItems.Count - 1));

    public void PlayStory(int count, int startIndex, Func<StoryInfo, Task<Texture?>> getPhoto, Func<int, StoryInfo?> getInfo)
    {
        GetPhoto = getPhoto;
        this.getInfo = getInfo;
        currentIndex = startIndex;
        Refresh(count);
    }

    /// <summary>One story, which can only be saved.</summary>
    public void PlayTutorial(Func<StoryInfo, Task<Texture?>> getPhoto, Func<int, StoryInfo?> getInfo)
    {
        isTutorial = true;
        downloadButton.Node.Active = false;
        PlayStory(count: 1, startIndex: 0, getPhoto, getInfo);
    }

    /// <summary>Stays on its page, or goes to the last one.</summary>
    public void Refresh(int count)
    {
        contentRoot.Active = uploadButton.Node.Active = count > 0;
        removeButton.Node.Active = count > 0 && !isTutorial;
        errorRoot.Active = count == 0;
        pagerItems = pagerItemTemplate.Repeat(Enumerable.Range(0, isTutorial ? 0 : count))
            .ConvertAll(bar => (Box)bar.Widget.Node.Find("fill")!);
        currentIndex = ShownIndex;
        ShowArrows();
        if (getInfo(currentIndex) is { } info) UpdateInfo(info);
        StartAsync().Forget(Gone);
    }

    public void UpdateInfo(StoryInfo info)
    {
        ShowTexts(info, openProfile.Raise);
        uploadButton.Interactable = removeButton.Interactable = !info.IsUploaded;
        uploadLabel.Text = info.IsUploaded ? "アルバムに保存済" : "アルバムに保存";
        limit.Text = info.IsUploaded ? "アルバムでいつでも見られます" : "フォトは撮影から24時間でここから消えます";
    }

    public void Pause() => hold = true;

    public void Resume() => hold = false;

    protected override Task OnOpen()
    {
        input.ClickLeft.Subscribe(_ => Turn(-1)).AddTo(this);
        input.ClickRight.Subscribe(_ => Turn(1)).AddTo(this);
        input.Holding.Subscribe(holds => hold = holds).AddTo(this);
        return base.OnOpen();
    }

    /// <summary>From a profile the player may go on to notes or an album, which can outlast the profile.</summary>
    protected override void OnChangeSiblingIndex(int index, bool hideText)
    {
        isCovered = index > 0;
        base.OnChangeSiblingIndex(index, hideText);
    }

    protected override void OnUpdate()
    {
        if (isCovered) return;

        if (Touches.Now is [{ Phase: Phase.Began }] && Time.Now - turnedItselfAt < Reaction) Turn(-1);
        if (hold || !HasPhoto || currentIndex >= pagerItems.Count) return;

        currentDeltaTime = Math.Min(currentDeltaTime + Time.Delta, NextTime);
        Fill(pagerItems[currentIndex], currentDeltaTime / NextTime);
        var isAiming = IsAiming();
        if (currentDeltaTime < NextTime || isAiming) return;

        // The buttons of a saved photo are greyed, so no tap is aimed at it.
        var isSaved = getInfo(currentIndex) is { IsUploaded: true };
        Turn(1);
        if (!isSaved) turnedItselfAt = Time.Now;
    }

    Observable<StoryInfo> CurrentAt(Q7Button button) => button.Clicked.Select(_ => getInfo(ShownIndex)).WhereNotNull();

    /// <summary>The photo doesn't turn under a finger, nor while the mouse is on its way to a button or rests there.</summary>
    bool IsAiming()
    {
        if (mouse != Touches.Mouse) mouseMovedAt = Time.Now;
        mouse = Touches.Mouse;
        return Touches.Now.Count > 0 || Time.Now - mouseMovedAt < Reaction
            || IsBelowMouse(uploadButton) || IsBelowMouse(removeButton) || IsBelowMouse(downloadButton);
    }

    bool IsBelowMouse(Q7Button button) => button.Interactable && button.Box.Covers(mouse);

    /// <summary>No shot begins before the room is covered.</summary>
    async Task StartAsync()
    {
        await WaitTransition();
        if (this.Live() != null && !IsClosing) UpdateIndex();
    }

    void Turn(int step)
    {
        if (isTutorial || !IsStill) return;

        turnedItselfAt = double.NegativeInfinity;
        currentDeltaTime = 0;
        if (currentIndex + step < 0) return;

        currentIndex = Math.Min(currentIndex + step, pagerItems.Count);
        UpdateIndex();
    }

    void UpdateIndex()
    {
        foreach (var (index, fill) in pagerItems.Index()) Fill(fill, index < currentIndex ? 1 : 0);
        ShowArrows();
        if (getInfo(currentIndex) is not { } info) return;

        UpdateInfo(info);
        currentDeltaTime = 0;
        ShowPhotoAsync(info).Forget(Gone);
    }

    void ShowArrows()
    {
        leftPageArraw.Active = currentIndex > 0;
        rightPageArraw.Active = currentIndex < pagerItems.Count;
    }

    static void Fill(Box fill, double share)
    {
        fill.Active = share > 0;
        fill.Grow = fill.Grow with { X = (float)share * ((Box)fill.Parent!).Rect.Width };
    }
}
