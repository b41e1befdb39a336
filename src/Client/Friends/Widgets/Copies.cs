namespace Varnel.Ostrel.Friends;

/// <summary>For lists so short that each element has a widget of its own.</summary>
public static class Copies
{
    /// <summary>Puts a copy beside a hidden template for each value, in place of all that stood there.</summary>
    public static List<(TWidget Widget, TValue Value)> Repeat<TWidget, TValue>(this TWidget template, IEnumerable<TValue> values)
        where TWidget : Component
    {
        var parent = template.Node.Parent!;
        foreach (var old in parent.Children.Where(child => child != template.Node)) old.Destroy();
        var copies = values.Select(value => (Widget: template.Clone(parent), Value: value)).ToList();
        foreach (var (widget, _) in copies) widget.Node.Active = true;
        return copies;
    }
}
