/*
 * Offers a list of texts in a row and reports the chosen index together with its text.
 */
namespace Corvel.Develop;

public sealed class DebugDropdown : Component, IContent<(int Index, string Text)>
{
    Action<int, string>? onChanged;

    Dropdown Dropdown => Node.Get<Dropdown>()!;

    /// <summary>
    /// The text is "" when the index points at no option, as with an empty list.
    /// </summary>
    public (int Index, string Text) GetValue() => (Dropdown.Index, Dropdown.Options.ElementAtOrDefault(Dropdown.Index) ?? "");

    /// <param name="defaultValue">An entry to begin with; the first if it is none.</param>
    public void Setup(IReadOnlyList<string> contents, string defaultValue, Action<int, string>? onChanged)
    {
        Dropdown.Options = contents;
        // Needs the options in place, since the index refers to them. Quiet, so that setting up
        // doesn't count as a choice.
        if (defaultValue != "") Dropdown.Set(contents.ToList().IndexOf(defaultValue), quiet: true);
        this.onChanged = onChanged;
    }

    protected override void OnCreate() => Dropdown.Changed.Subscribe(index => onChanged?.Invoke(index, Dropdown.Options[index]));
}
