namespace Varnel.Ostrel.Tutorial;

/// <summary>A guide in a visited room. It begins by locking the room and its buttons.</summary>
public abstract class AbstractVisitProcess(LayerHandler layer, VisitProcessModule module) : AbstractProcess(layer)
{
    /// <summary>Lets the guests arrive, or a popup leave, before the first page.</summary>
    protected const double StartDelay = 1;

    const float CaptionHeight = 28;

    protected VisitProcessModule Module => module;

    public void Start(Action onFinish)
    {
        EnableRoom(false);
        RunAndFinishAsync().Forget(Gone);

        async Task RunAndFinishAsync()
        {
            await RunAsync();
            onFinish();
        }
    }

    protected abstract Task RunAsync();

    /// <summary>Shows one of the header's buttons between two explanations, and gives the room back.</summary>
    protected async Task ExplainButtonAsync(string path, string before, string after)
    {
        await TellAsync(before);

        // It shines in its own colours, though the header takes no taps before the end.
        module.Header.Interactable = false;
        module.Header.Node.Find(path)!.Get<Q7Button>()!.Interactable = true;
        await FocusAsync(module.Header.Node, path, CaptionHeight);
        await TellAsync(after);
        module.Header.Interactable = true;
        EnableRoom(true);
    }

    /// <summary>Leaves only the way home. The arrow stays until the guide is disposed.</summary>
    protected void ReturnPot()
    {
        module.Footer.SetBackButtonOnly();
        Arrow.Set(module.Footer.BackButton.WorldCenter, ButtonArrowOffset);
    }

    void EnableRoom(bool enable)
    {
        module.SetActiveTap(enable);
        module.Header.EnableButton(enable);
        module.Footer.EnableButton(enable);
        module.HideButton.EnableButton(enable);
    }
}
