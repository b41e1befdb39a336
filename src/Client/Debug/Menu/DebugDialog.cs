namespace Varnel.Ostrel.Develop;

using Corvel.Develop;

/// <summary>A small floating window with a main page and up to two pages that it leads to.</summary>
[Screen(SubLayerType.DebugDialog, LayerType.Debug)]
public sealed class DebugDialog : AbstractSubLayer
{
    const int ContentLimit = 3;
    const float WindowScale = 0.75f, CollapsedAlpha = 0.5f;

    [FromTemplate] Button titleButton = null!;
    [FromTemplate] Label titleText = null!;
    [FromTemplate] Button backButton = null!;
    [FromTemplate] DebugContent contentTemplate = null!;

    readonly List<DebugContent> contents = [];
    string[] ignoreKeyList = [];
    bool enableContent = true, dragged;

    public override bool IgnoreBack => true;

    public DebugContent Main => contents[0];
    public IReadOnlyList<DebugContent> Contents => contents;

    /// <param name="position">Where the middle of its upper edge goes.</param>
    public void Initialize(string title, Vector2 position, string[] ignoreKeyList)
    {
        this.ignoreKeyList = ignoreKeyList;
        Node.WorldPosition = new(position, 0);
        AddContent(title);
        Clear();
    }

    /// <summary>The page of this title. A new one beyond the limit replaces the last.</summary>
    public DebugContent AddContent(string title)
    {
        if (contents.Find(page => page.Title == title) is { } known) return known;

        KeepPages(ContentLimit - 1);
        var added = contentTemplate.Spawn(contentTemplate.Node.Parent);
        added.Initialize(title, ignoreKeyList);
        contents.Add(added);
        return added;
    }

    public DebugContent CreateSubContent(string key)
    {
        var page = AddContent(key);
        UpdateContent();
        return page;
    }

    public void RemoveSubContent()
    {
        KeepPages(Math.Max(1, contents.Count - 1));
        UpdateContent();
    }

    public void ToggleContent()
    {
        enableContent = !enableContent;
        Alpha = enableContent ? 1 : CollapsedAlpha;
        UpdateContent();
    }

    public void UpdateContent()
    {
        if (contents.Count == 0) return;

        var hasSubPages = contents.Count > 1;
        foreach (var page in contents) page.ContentEnable = enableContent && (page != Main || !hasSubPages);
        titleText.Text = contents[^1].Title;
        backButton.Node.Active = enableContent && hasSubPages;
    }

    /// <summary>Leaves only the rows that were added to the main page within a <see cref="ForceAddScope"/>.</summary>
    public void Clear()
    {
        KeepPages(1);
        Main.Clear();
        UpdateContent();
    }

    public ForceAddScope ForceAddScope() => new();

    protected override void OnCreate()
    {
        Node.Scale = new(WindowScale);
        backButton.Clicked.Subscribe(_ => RemoveSubContent()).AddTo(this);
        titleButton.Clicked.Where(_ => !dragged).Subscribe(_ => ToggleContent()).AddTo(this);

        var press = Node.Get<PressGesture>()!;
        press.Began.Subscribe(_ => dragged = false).AddTo(this);
        press.Began.Merge(press.Ended).Where(_ => !IsClosing).Subscribe(_ => MoveFront()).AddTo(this);

        // Only by the title bar, since the pages scroll and have sliders.
        var drag = titleButton.Node.Get<TransformGesture>()!;
        drag.Changed.Where(_ => drag.Touches == 1).Subscribe(_ =>
        {
            dragged = true;
            Node.WorldPosition = new(drag.Point, 0);
        }).AddTo(this);
    }

    void KeepPages(int count)
    {
        while (contents.Count > count)
        {
            contents[^1].Node.Destroy();
            contents.RemoveAt(contents.Count - 1);
        }
    }
}
