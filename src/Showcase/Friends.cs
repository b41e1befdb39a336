/*
 * Scrolls through a long list with a small pool of rows. OnCreate stretches the content to the
 * full list's height, clones just enough rows to fill the view and lets each scroll movement call
 * Fill, which moves and relabels the rows that have left the view. A text field with a length
 * counter works beside it, independent of the list.
 */
using Engine;
using R3;

namespace Showcase;

/// <summary>A list of 10,000 rows, of which only the visible ones exist.</summary>
sealed class Friends : Component
{
    public const int Count = 10_000;
    const float height = 82;

    static readonly string[] names = ["こむぎ", "すずらん", "ポポン", "ミント", "あんず", "くるみ", "つばき", "ひなた"];

    readonly List<(Box Box, Label Text, Label Value)> rows = [];
    /// <summary>
    /// The index each pooled row shows now; -1 makes the first Fill write them all.
    /// </summary>
    readonly List<int> shown = [];
    ScrollView scroll = null!;

    protected override void OnCreate()
    {
        scroll = Node.Find("scroll")!.Get<ScrollView>()!;
        scroll.Content.Grow = scroll.Content.Grow with { Y = Count * height };
        var template = scroll.Content.Find("row")!;
        // One more than fits, since a row can be cut at both edges: a view of 600 gives 7.3 + 1,
        // hence 9 rows.
        for (var i = 0; i < scroll.Box.Rect.Height / height + 1; i++)
        {
            var row = (Box)template.Clone(scroll.Content);
            row.Active = true;
            rows.Add((row, row.Find("text")!.Get<Label>()!, row.Find("value")!.Get<Label>()!));
            shown.Add(-1);
        }
        scroll.Moved.Subscribe(_ => Fill()).AddTo(this);
        Fill();

        var field = Node.Find("field")!;
        var input = field.Get<TextInput>()!;
        var count = field.Find("count")!.Get<Label>()!;
        input.Changed.Subscribe(text => count.Text = $"{text.Length} / {input.Limit}").AddTo(this);
    }

    void Fill()
    {
        // The clamp keeps indices valid when the content is pulled past either end; with 9 rows
        // the last start is 9,991.
        var first = (int)Math.Clamp(scroll.Content.Shift.Y / height, 0, Count - rows.Count);
        for (var index = first; index < first + rows.Count; index++)
        {
            // With 9 rows, a step from 2–10 to 3–11 gives index 11 the place of index 2, and the
            // other eight stay untouched.
            var place = index % rows.Count;
            if (shown[place] == index) continue;

            shown[place] = index;
            var (box, text, value) = rows[place];
            box.Shift = box.Shift with { Y = -index * height };
            text.Text = names[index * 7 % names.Length];
            value.Text = $"Lv.{index % 60 + 1}";
        }
    }
}
