namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>A guide in a room, written as one flow that ends silently when the guide is disposed.</summary>
public abstract class AbstractProcess(LayerHandler layer) : Thing, IProcess
{
    /// <summary>How far above the middle of a footer's button the arrow stands.</summary>
    protected const int ButtonArrowOffset = 75;

    readonly Narrator narrator = new(layer);
    readonly Signal<PotObject> tapped = new();

    protected LayerHandler Layer => layer;
    protected ArrowCreator Arrow => narrator.Arrow;
    protected TipsCreator Tips => narrator.Tips;

    public void SelectedObject(PotObject selected) => tapped.Raise(selected);

    public virtual void Dispose()
    {
        Destroy();
        narrator.Dispose();
    }

    /// <inheritdoc cref="Narrator.TellAsync"/>
    protected Task TellAsync(params string[] pages) => narrator.TellAsync(pages);

    protected Task PlayAsync(Action<Action> start) => Callbacks.WaitAsync(start, Gone);

    protected ValueTask WaitAsync(double seconds) => Wait.Seconds(seconds, Gone);

    /// <summary>Points at a place of the room and lets taps through, until one hits an item of this type.</summary>
    protected async Task<PotObject> AskForTapAsync(ItemType type, Vector3 arrowAt, Action<bool> setActiveTap)
    {
        setActiveTap(true);
        Arrow.SetForWorld(new(arrowAt.X, arrowAt.Y));
        var item = await tapped.Where(item => item.ItemType == type).FirstAsync(Gone);
        setActiveTap(false);
        Arrow.Close();
        return item;
    }

    /// <summary>Darkens all but a button for a moment.</summary>
    /// <param name="captionHeight">Of a caption that hangs below the button's own rectangle.</param>
    /// <param name="inset">Keeps the frame in view around a button at the screen's edge.</param>
    protected Task FocusAsync(Node screen, string path, float captionHeight = 0, float inset = 0)
    {
        var button = screen.Find(path) as Box ?? throw new InvalidOperationException($"{screen.Name} has no '{path}'");
        var size = button.Rect.Size + new Vector2(captionHeight / 2, captionHeight) - new Vector2(inset * 2);
        return narrator.FocusAsync(button, offset: new(0, -captionHeight / 2), size);
    }
}
