/*
 * Builds a debug page from cloned row templates. The public adding methods go through the private
 * Add, which finds or makes the row for a key, and then call that row's Setup, so values and
 * callbacks are replaced in place. The contents dictionary serves lookup and removal, while
 * forceKyes holds the keys that unforced removal passes over. Initialize has to come before the
 * rows, since the hidden keys are consulted only when a row is made.
 */
namespace Corvel.Develop;

/// <summary>A page of rows, each under a key of its own. Adding a key again sets its row up anew where it stands.</summary>
public sealed class DebugContent : Component
{
    const float Highest = 600;

    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] DebugSeparate separateTemplate = null!;
    [FromTemplate] DebugText textTemplate = null!;
    [FromTemplate] DebugButton buttonTemplate = null!;
    [FromTemplate] DebugButtonDouble buttonDoubleTemplate = null!;
    [FromTemplate] DebugFloatKeypad floatKeypadTemplate = null!;
    [FromTemplate] DebugIntegerKeypad integerKeypadTemplate = null!;
    [FromTemplate] DebugDropdown dropdownTemplate = null!;
    [FromTemplate] DebugToggle toggleTemplate = null!;
    [FromTemplate] DebugSlider sliderTemplate = null!;
    [FromTemplate] DebugInputField inputFieldTemplate = null!;
    [FromTemplate] DebugInputDate inputDateTemplate = null!;

    readonly Dictionary<string, Node> contents = [];
    /// <summary>
    /// Keys whose rows were made while ForceAddScope.forceAdd was on. RemoveKey drops a key here
    /// together with its row, so a later row of that key starts unmarked.
    /// </summary>
    readonly HashSet<string> forceKyes = [];
    IReadOnlyCollection<string>? ignoreKeys;

    public string Title { get; set; } = "";
    public Box RootRect => scrollRect.Box;
    public bool ContentEnable { get => scrollRect.Node.Active; set => scrollRect.Node.Active = value; }

    /// <param name="ignoreKeys">Rows that are made hidden.</param>
    public void Initialize(string title, IReadOnlyCollection<string>? ignoreKeys)
    {
        Title = title;
        this.ignoreKeys = ignoreKeys;
    }

    public void AddSeparate(string key) => Add(key, separateTemplate).Setup(key);

    public void AddText(string key) => SetText(key, key);

    /// <summary>
    /// Rewrites the text in place if the key already has a text row, so it can be called repeatedly
    /// to update a reading.
    /// </summary>
    public void SetText(string key, string value) => Add(key, textTemplate).Setup(value);

    public void AddButton(string key, string title, Action? onClick) => Add(key, buttonTemplate).Setup(title, onClick);

    public void AddButtonDouble(string key, string left, string right, Action? onLeftClick, Action? onRightClick) =>
        Add(key, buttonDoubleTemplate).Setup(left, right, onLeftClick, onRightClick);

    public void AddToggle(string key, string title, bool value, Action<bool>? onChanged) =>
        Add(key, toggleTemplate).Setup(title, value, onChanged);

    public void AddInputField(string key, Action<string>? onEndEdit) => AddInputField(key, "", onEndEdit);

    public void AddInputField(string key, string value, Action<string>? onEndEdit) =>
        Add(key, inputFieldTemplate).Setup(key, value, onEndEdit);

    public void AddInputDate(string key, DateTime value, Action<DateTime>? onChanged) =>
        Add(key, inputDateTemplate).Setup(value, onChanged);

    public void AddDropdown(string key, IReadOnlyList<string> contents, string defaultValue, Action<int, string>? onChanged) =>
        Add(key, dropdownTemplate).Setup(contents, defaultValue, onChanged);

    public void AddSlider(string key, float value, float min, float max, Action<float>? onChanged) =>
        Add(key, sliderTemplate).Setup(value, min, max, onChanged);

    public void AddFloatKeypad(string key, Action<double>? onSelect) => Add(key, floatKeypadTemplate).Setup(onSelect);

    public void AddIntegerKeypad(string key, Action<long>? onSelect) => Add(key, integerKeypadTemplate).Setup(onSelect);

    public T? GetContent<T>(string key) where T : class => Find(key)?.Get<T>();

    /// <summary>
    /// An unknown key logs a warning and gives default. A row whose value has another type gives
    /// default without a warning, so T must match the row: float for a slider, double for a float
    /// keypad.
    /// </summary>
    public T? GetValue<T>(string key) => Find(key)?.Get<IContent<T>>() is { } content ? content.GetValue() : default;

    /// <summary>Rows that were added to stay do so.</summary>
    public void RemoveKey(params string[] keys) => RemoveKey(false, keys);

    public void ForceRemoveKey(params string[] keys) => RemoveKey(true, keys);

    /// <summary>
    /// Copies the keys into an array first, so that the removal doesn't walk the dictionary it is
    /// changing.
    /// </summary>
    public void Clear() => RemoveKey(false, [.. contents.Keys]);

    public void ForceClear() => RemoveKey(true, [.. contents.Keys]);

    /// <summary>As high as its rows, up to where it scrolls.</summary>
    protected override void OnUpdate()
    {
        var height = Math.Min(scrollRect.Content.Rect.Height, Highest);
        // Written only when the height differs. Rows 240 high give 240, and rows 900 high give 600
        // and scroll.
        if (RootRect.Grow.Y != height) RootRect.Grow = RootRect.Grow with { Y = height };
    }

    T Add<T>(string key, T template) where T : Component
    {
        // A known row keeps its place, visibility and mark, even if it is added again inside a
        // ForceAddScope. The key must be used with the same kind of row as before, since the node
        // is asked for T.
        if (contents.TryGetValue(key, out var known)) return known.Get<T>()!;

        var row = template.Clone(scrollRect.Content);
        row.Node.Active = true;
        contents[key] = row.Node;
        if (ForceAddScope.forceAdd) forceKyes.Add(key);
        // A hidden row is still registered, so its value can be read and its key removed like any
        // other.
        if (ignoreKeys?.Contains(key) == true) row.Node.Active = false;
        return row;
    }

    Node? Find(string key)
    {
        if (contents.TryGetValue(key, out var row)) return row;

        Log.Write("not found debug content key => " + key, LogLevel.Warning);
        return null;
    }

    void RemoveKey(bool force, string[] keys)
    {
        foreach (var key in keys)
        {
            // Skips marked rows unless forced, and keys that have no row. The mark is tested
            // first, because Remove already takes the row out of the dictionary.
            if (!force && forceKyes.Contains(key) || !contents.Remove(key, out var row)) continue;

            forceKyes.Remove(key);
            row.Destroy();
        }
    }
}
