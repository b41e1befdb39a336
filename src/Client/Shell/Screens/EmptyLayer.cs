/*
 * Takes its back-key rule, curtain and transitions from fields that the template fills, and turns
 * the presses of its buttons into one stream of indexes. OnOpen subscribes to the buttons, and
 * OnClose clears the signal behind the stream.
 */
namespace Varnel.Ostrel;

/// <summary>A screen whose template says all, but for what its buttons do.</summary>
public sealed class EmptyLayer : AbstractSubLayer
{
    [FromTemplate] bool ignoreBack;
    [FromTemplate] bool useCurtain;
    [FromTemplate] LayerTransitionType inTransition;
    [FromTemplate] LayerTransitionType outTransition;
    [FromTemplate] Q7Button[] buttons = [];

    readonly Signal<int> selected = new();

    /// <summary>Publishes the index of each button that is pressed.</summary>
    public Observable<int> SelectObservable => selected;

    public override bool IgnoreBack => ignoreBack;
    public override bool UseCurtain => useCurtain;
    protected override LayerTransitionType InTransitionType => inTransition;
    protected override LayerTransitionType OutTransitionType => outTransition;

    protected override Task OnOpen()
    {
        for (var i = 0; i < buttons.Length; i++)
        {
            // Each handler needs its own copy. The loop variable is shared, so with three buttons
            // every press would otherwise raise 3.
            var index = i;
            buttons[i].Clicked.Subscribe(_ => selected.Raise(index)).AddTo(this);
        }
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        selected.Clear();
        return base.OnClose(force);
    }
}
