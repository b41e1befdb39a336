namespace Varnel.Ostrel.Develop;

using Corvel.Develop;

/// <summary>Fills a page of the menu with a button for each animation file, and a search for them.</summary>
/// <param name="onSelect">Hears of the file, and whether it is to loop.</param>
public sealed class DebugAnimationChecker(Action<string, bool> onSelect)
{
    string[] files = [];
    string filterKey = "";
    bool isLoop;

    public void RegistMenu(IEnumerable<string> keys, DebugContent content)
    {
        files = [.. keys];
        content.AddInputField("検索", filterKey, text => Filter(text, content));
        content.AddToggle("loop", "loop", isLoop, on => isLoop = on);
        Filter(filterKey, content);
    }

    public void Filter(string key, DebugContent content)
    {
        filterKey = key;
        content.RemoveKey(files);
        foreach (var file in files.Where(file => file.Contains(key, StringComparison.OrdinalIgnoreCase)))
            content.AddButton(file, file, () => onSelect(file, isLoop));
    }
}
