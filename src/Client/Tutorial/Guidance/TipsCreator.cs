namespace Varnel.Ostrel.Tutorial;

/// <summary>Shows one tip picture at a time. The callbacks run when it has closed, or at once if there is none to show.</summary>
public sealed class TipsCreator(LayerHandler layer)
{
    readonly OverlaySlot<TipsLayer> tips = new(layer);

    public void Create(TutorialTipsType tipsType, Action? onFinish = null) => CreateAsync(tipsType, onFinish).Forget();

    public void Create(string? url, Action? onFinish = null) => CreateAsync(url, onFinish).Forget();

    public void Close() => tips.Close();

    async Task CreateAsync(TutorialTipsType tipsType, Action? onFinish)
    {
        if (await OpenAsync(hasPicture: tipsType != TutorialTipsType.Unknown, onFinish) is not { } page) return;

        var sprite = await Bundle.Builtin.LoadAsync<Sprite>(tipsType.ToResourcePath());
        page.Live()?.SetSprite(sprite);
    }

    async Task CreateAsync(string? url, Action? onFinish) =>
        (await OpenAsync(hasPicture: !string.IsNullOrEmpty(url), onFinish))?.SetSprite(url!);

    async Task<TipsLayer?> OpenAsync(bool hasPicture, Action? onFinish)
    {
        Close();
        if (!hasPicture || await tips.OpenAsync() is not { } page)
        {
            onFinish?.Invoke();
            return null;
        }

        page.OnCloseAction(onFinish);
        // Narration that loaded faster must not end up below the picture's shade.
        layer.Find<TutorialMessagePopup>()?.MoveFront();
        return page;
    }
}
