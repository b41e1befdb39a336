namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto.Memories;

/// <summary>The day's photos, which the player turns. It covers the whole screen, since they are shot in the room behind it.</summary>
[Screen(SubLayerType.MemoriesPhotoStories, LayerType.Middle, LayerStyle.Sheet)]
public sealed class MemoriesPhotoStories : AbstractStoryLayer
{
    [FromTemplate] PhotoStoriesInput input = null!;
    [FromTemplate] Node contentRoot = null!, errorRoot = null!, leftPageArraw = null!, rightPageArraw = null!;
    [FromTemplate] Image pagerItemTemplate = null!;
    [FromTemplate] Q7Button downloadButton = null!, visitButton = null!, uploadButton = null!, removeButton = null!;
    [FromTemplate] Label uploadLabel = null!, limit = null!;

    readonly Signal<string> openProfile = new();

    /// <summary>The filled part of each photo's bar.</summary>
    List<Node> pagerItems = [];
    Func<int, StoryInfo?> getInfo = _ => null;
    int currentIndex;

    public Observable<StoryInfo> UploadObservable => CurrentAt(uploadButton);
    public Observable<StoryInfo> RemoveObservable => CurrentAt(removeButton);
    public Observable<StoryInfo> SavePhotoObservable => CurrentAt(downloadButton);
    public Observable<string> OpenProfileObservable => openProfile;
    public Observable<Unit> RandomVisitObservable => visitButton.Clicked;

    public void PlayStory(int count, int startIndex, Func<StoryInfo, Task<Texture?>> getPhoto, Func<int, StoryInfo?> getInfo)
    {
        GetPhoto = getPhoto;
        this.getInfo = getInfo;
        currentIndex = startIndex;
        Refresh(count);
    }

    /// <summary>Stays on its page, or goes to the last one.</summary>
    public void Refresh(int count)
    {
        contentRoot.Active = uploadButton.Node.Active = removeButton.Node.Active = count > 0;
        errorRoot.Active = count == 0;
        pagerItems = pagerItemTemplate.Repeat(Enumerable.Range(0, count)).ConvertAll(bar => bar.Widget.Node.Find("fill")!);
        currentIndex = Math.Clamp(currentIndex, 0, Math.Max(0, count - 1));
        ShowPage();
        StartAsync().Forget(Gone);
    }

    public void UpdateInfo(StoryInfo info)
    {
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

    Observable<StoryInfo> CurrentAt(Q7Button button) => button.Clicked.Select(_ => getInfo(currentIndex)).WhereNotNull();

    /// <summary>No shot begins before the room is covered.</summary>
    async Task StartAsync()
    {
        await WaitTransition();
        if (this.Live() != null && !IsClosing) Develop();
    }

    void Turn(int step)
    {
        if (!IsStill || currentIndex + step < 0 || currentIndex + step >= pagerItems.Count) return;

        currentIndex += step;
        ShowPage();
        Develop();
    }

    void ShowPage()
    {
        foreach (var (index, fill) in pagerItems.Index()) fill.Active = index <= currentIndex;
        leftPageArraw.Active = currentIndex > 0;
        rightPageArraw.Active = currentIndex < pagerItems.Count - 1;
        if (getInfo(currentIndex) is { } info) UpdateInfo(info);
    }

    void Develop()
    {
        if (getInfo(currentIndex) is { } info) ShowPhotoAsync(info).Forget(Gone);
    }
}
