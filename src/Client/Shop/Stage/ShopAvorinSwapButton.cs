namespace Varnel.Ostrel.Shop;

/// <summary>Brings another avatar into the stage's centre, and shows which.</summary>
public sealed class ShopAvorinSwapButton : Component
{
    /// <summary>The picture changes when the avatar has run in.</summary>
    const double PictureDelay = 0.5;

    [FromTemplate] Q7Button swapButton = null!;
    [FromTemplate] Picture swapImage = null!;

    Func<int, Texture?>? getTexture;
    Func<int>? getNextIconIndex;
    Action<int, bool, Action>? onSwapPelorin;
    bool needPlayAnimation;
    int currentIndex, viewableTextureCount;

    /// <param name="onSwapPelorin">Takes the next avatar, whether it is to run in, and what to call when it has.</param>
    public void Setup(
        int currentIndex, int viewableTextureCount, bool showable, bool needPlayAnimation, Func<int, Texture?>? getTexture,
        Func<int>? getNextIconIndex, Action<int, bool, Action>? onSwapPelorin)
    {
        this.currentIndex = currentIndex;
        this.viewableTextureCount = viewableTextureCount;
        this.needPlayAnimation = needPlayAnimation;
        this.getTexture = getTexture;
        this.getNextIconIndex = getNextIconIndex;
        this.onSwapPelorin = onSwapPelorin;
        var isShown = showable && viewableTextureCount > 1;
        swapButton.Node.Active = swapButton.Interactable = isShown;
        if (isShown) ShowPicture();
    }

    public void SetupNotShow() =>
        Setup(0, 0, showable: false, needPlayAnimation, getTexture: null, getNextIconIndex: null, onSwapPelorin: null);

    public void SetNeedPlayAnimation(bool needPlay) => needPlayAnimation = needPlay;

    /// <summary>For a swap whose move was interrupted: see <see cref="ShopAvorinController.MoveInterrupted"/>.</summary>
    public void ForceInteractable() => swapButton.Interactable = true;

    protected override void OnCreate() => swapButton.Clicked.Subscribe(_ => SwapAsync().Forget(Gone)).AddTo(this);

    async Task SwapAsync()
    {
        if (viewableTextureCount == 0) return;

        var next = getNextIconIndex?.Invoke() ?? 0;
        swapButton.Interactable = !needPlayAnimation;
        onSwapPelorin?.Invoke(next, needPlayAnimation, ForceInteractable);
        currentIndex = next;
        await Wait.Seconds(PictureDelay, Gone);
        ShowPicture();
    }

    void ShowPicture()
    {
        swapImage.Source = getTexture?.Invoke(currentIndex);
        swapImage.Enabled = swapImage.Source is not null;
    }
}
