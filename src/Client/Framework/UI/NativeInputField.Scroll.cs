namespace Corvel.UI;

partial class NativeInputField
{
    ScrollView? scroll;
    int oldCaret;
    string shown = "";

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

    /// <summary>Scrolls just as far as it takes to show the caret's line, so that the text keeps its place under the mouse.</summary>
    void UpdateScrollPosition(Keyboard keyboard)
    {
        if (scroll == null) return;

        if (keyboard.Shown is var now && now != shown)
        {
            // The text itself doesn't know of the word that is being composed.
            shown = now;
            textComponent.UpdateHeight(NativeTextService.GetDisplayHeight(textComponent, shown));
        }
        var place = keyboard.ShownCaret;
        if (place == oldCaret) return;

        oldCaret = place;
        Layout.Now(scroll.Content);
        float seen = scroll.Viewport!.Rect.Height, hidden = textComponent.Box.Rect.Height - seen;
        if (hidden <= 0) return;

        var bottom = NativeTextService.GetDisplayHeight(textComponent, shown[..place]);
        var top = bottom - NativeTextService.GetDisplayHeight(textComponent, "");
        var above = Math.Min(1 - scroll.Normalized.Y, 1) * hidden;
        scroll.Normalized = new(0, 1 - Math.Max(Math.Min(above, top), bottom - seen) / hidden);
    }
}
