/*
 * Keeps an index into Options and shows that option's text in Caption. A tap makes Open clone Item
 * once for each option; the clones are remembered in shown until Close destroys them and hides the
 * list. A choice goes through Set, which raises Changed only if the index differs and the call
 * isn't quiet.
 */
namespace Engine;

/// <summary>Shows one option and opens the list of all when tapped. The list closes with a choice or a press elsewhere.</summary>
public class Dropdown : Widget
{
    readonly List<Node> shown = [];
    IReadOnlyList<string> options = [];
    int index;

    public Signal<int> Changed { get; } = new();

    [FromTemplate] public Label? Caption { get; set; }

    /// <summary>Inactive until the dropdown is opened.</summary>
    [FromTemplate] public Node? List { get; set; }

    /// <summary>The inactive template of one option: a button with a label, inside the list.</summary>
    [FromTemplate] public Button? Item { get; set; }

    [FromTemplate]
    public IReadOnlyList<string> Options
    {
        get => options;
        set
        {
            options = value;
            // A shorter list pulls the index back without raising Changed: index 4 becomes 1 when
            // two options are left, and 0 when none are.
            index = Math.Clamp(index, 0, Math.Max(0, options.Count - 1));
            Show();
            Close();
        }
    }

    public int Index
    {
        get => index;
        set => Set(value, quiet: false);
    }

    public void Set(int wanted, bool quiet)
    {
        wanted = Math.Clamp(wanted, 0, Math.Max(0, options.Count - 1));
        if (index == wanted || Destroyed) return;

        index = wanted;
        Show();
        if (!quiet) Changed.Raise(index);
    }

    public override void OnClick(Touch touch)
    {
        if (!Interactable) return;
        if (List is { Active: true }) Close();
        else Open();
    }

    public override void OnDeselect() => Close();

    internal override void BeforeWaking() => Show();

    void Open()
    {
        if (List == null || Item == null) return;

        List.Active = true;
        for (var i = 0; i < options.Count; i++)
        {
            // Each handler needs a copy of its own; they would all share the loop's i, which ends
            // at options.Count.
            var choice = i;
            var item = Item.Clone(Item.Node.Parent);
            if (item.Node.Below<Label>(sleeping: true) is [var label, ..]) label.Text = options[i];
            item.Clicked.Subscribe(_ =>
            {
                // Closes first, so that listeners to Changed find the list already hidden.
                Close();
                Set(choice, quiet: false);
            }).AddTo(item);
            item.Node.Active = true;
            shown.Add(item.Node);
        }
    }

    void Close()
    {
        foreach (var item in shown) item.Destroy();
        shown.Clear();
        if (List != null) List.Active = false;
    }

    void Show()
    {
        if (Caption != null) Caption.Text = index < options.Count ? options[index] : "";
    }
}
