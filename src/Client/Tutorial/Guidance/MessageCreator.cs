namespace Varnel.Ostrel.Tutorial;

/// <summary>Opens the narration. The callbacks run when it has closed.</summary>
/// <param name="raised">For screens whose lower half is what the narration speaks of.</param>
public sealed class MessageCreator(LayerHandler layer, bool raised = false)
{
    public void Create(string[] messages, Action? onFinish) => Create(messages, delayMilliSecond: 0, onFinish);

    public void Create(string[] messages, int delayMilliSecond, Action? onFinish) =>
        OpenAsync(delayMilliSecond, popup => popup.Setup(messages, onFinish)).Forget();

    /// <summary>Waits for one tap anywhere, and shows nothing.</summary>
    public void TapOnly(Action? onTap) => OpenAsync(delayMilliSecond: 0, popup => popup.SetupTapOnly(onTap)).Forget();

    async Task OpenAsync(int delayMilliSecond, Action<TutorialMessagePopup> setup)
    {
        if (delayMilliSecond > 0) await Wait.Seconds(delayMilliSecond / 1000.0);
        var popup = await layer.OpenAsync<TutorialMessagePopup>();
        if (raised) popup.Raise();
        setup(popup);
    }
}
