namespace Varnel.Ostrel.Items;

/// <summary>A section of the sort popup with a toggle for each value to filter by.</summary>
public abstract class SortingFilterSelector<T>(ItemFilterType filter) : Component
{
    List<(T Value, Q7Toggle Toggle)>? choices;

    /// <summary>Nothing while the section is hidden.</summary>
    public IEnumerable<T> Selected => Node.Active ? Choices.Where(choice => choice.Toggle.On).Select(choice => choice.Value) : [];

    List<(T Value, Q7Toggle Toggle)> Choices => choices ??= [.. FindChoices()];

    public void Setup(ItemFilterType useFilter, List<T> selected)
    {
        Node.Active = useFilter.HasFlag(filter);
        foreach (var (value, toggle) in Choices) toggle.SetIsOnWithoutNotify(selected.Contains(value));
    }

    public void Reset()
    {
        foreach (var (_, toggle) in Choices) toggle.SetIsOnWithoutNotify(false);
    }

    protected abstract IEnumerable<(T Value, Q7Toggle Toggle)> FindChoices();

    protected Q7Toggle Toggle(string name) => Node.Search(name)!.Find("toggle")!.Get<Q7Toggle>()!;
}
