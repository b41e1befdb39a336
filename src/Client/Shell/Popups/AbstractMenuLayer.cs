namespace Varnel.Ostrel;

/// <summary>A sheet with a button or a toggle for each choice, named after it. A sheet that closes without one cancels the flow.</summary>
public abstract class AbstractMenuLayer<T> : AbstractSubLayer where T : struct, Enum
{
    [FromTemplate] Node contentTfm = null!;

    /// <param name="offered">Without it, all buttons show.</param>
    public Task<T> ChooseAsync(IReadOnlyCollection<T>? offered = null) => FirstTapAsync(Entries<Q7Button>().Select(entry =>
    {
        entry.Widget.Node.Active = offered?.Contains(entry.Value) != false;
        return entry.Widget.Clicked.Select(_ => entry.Value);
    }));

    /// <summary>For toggles: shows the present value as chosen.</summary>
    public Task<T> ChangeAsync(T present) => FirstTapAsync(Entries<Q7Toggle>().Select(entry =>
    {
        entry.Widget.SetIsOnWithoutNotify(entry.Value.Equals(present));
        return entry.Widget.Changed.Where(isOn => isOn).Select(_ => entry.Value);
    }));

    IEnumerable<(TWidget Widget, T Value)> Entries<TWidget>() where TWidget : Component
    {
        foreach (var child in contentTfm.Children)
        {
            if (child.Get<TWidget>() is { } widget && Enum.TryParse<T>(child.Name, out var value)) yield return (widget, value);
        }
    }
}
