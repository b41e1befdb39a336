namespace Corvel.UI;

partial class NativeInputField
{
    ScrollView? scroll;
    (int Start, int Length) oldSelection;

    /// <summary>Puts the text of several lines into a view that scrolls.</summary>
    void CreateScroll()
    {
        textComponent.notAdjust = false;
        textComponent.IsRealTime = true;
        scroll = Node.Find("scroll")?.Get<ScrollView>();
        if (!multiLine || scroll != null) return;

        var display = textComponent.Box;
        var view = new Box("scroll", Node)
        {
            Pivot = display.Pivot,
            AnchorMin = display.AnchorMin,
            AnchorMax = display.AnchorMax,
            Shift = display.Shift,
            Grow = display.Grow,
        };
        var viewport = new Box("viewport", view);
        viewport.Stretch();
        viewport.Add<NoRenderImage>();
        viewport.Add<Mask>().ShowsItself = false;

        var content = new Box("content", viewport);
        content.TopStretch(new(0, 1), 0);
        content.Add<Column>();
        content.Add<Fit>().High = true;
        display.SetParent(content);
        display.SetAlignment(Align.TopLeft);

        scroll = view.Add<ScrollView>();
        scroll.Viewport = viewport;
        scroll.Content = content;
        WaitAdjust(viewport).Forget(Gone);
    }

    /// <summary>The view has its size one frame later.</summary>
    async Task WaitAdjust(Box viewport)
    {
        await Wait.Frames(1, Gone);
        textComponent.Box.Grow = new(viewport.Rect.Width, 0);
    }

    /// <summary>Shows the line in which the caret stands. While it can be seen, the text keeps its place under the mouse.</summary>
    void UpdateScrollPosition((int Start, int Length) selection)
    {
        if (scroll == null || selection == oldSelection) return;

        oldSelection = selection;
        Layout.Now(scroll.Content);
        float height = textComponent.Box.Rect.Height, seen = scroll.Viewport!.Rect.Height;
        var before = NativeTextService.GetDisplayHeight(textComponent, m_Text[..(selection.Start + selection.Length)]);
        var top = (1 - scroll.Normalized.Y) * Math.Max(0, height - seen);
        if (before > top && before <= top + seen) return;

        scroll.Normalized = new(0, seen <= 0 || seen > height || before < seen ? 1
            : height - before < seen ? 0
            : Math.Clamp(seen / 2 / height - before / height + 1, 0, 1));
    }
}
