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
    /// <param name="now">The text with the word that is being composed, of which the display doesn't know.</param>
    void UpdateScrollPosition(string now, int place)
    {
        if (scroll == null || !Node.Running || (place == oldCaret && now == shown)) return;

        if (now != shown) textComponent.UpdateHeight(NativeTextService.GetDisplayHeight(textComponent, now));
        var isTouched = Touches.Now.Count > 0;
        (shown, oldCaret) = (now, isTouched ? -1 : place);
        Layout.Now(scroll.Content);
        float seen = scroll.Viewport!.Rect.Height, hidden = textComponent.Box.Rect.Height - seen;
        if (hidden <= 0)
        {
            scroll.Normalized = new(0, 1);
            return;
        }

        // At a line's end the caret stands before the next letter, on the next line. A finger that selects to there would run on if that came,
        // so it comes when the finger lifts.
        var next = place < now.Length && now[place] != '\n' ? place + 1 : place;
        var top = HeightTo(next) - HeightTo(0);
        var bottom = HeightTo(isTouched ? place : next);
        var above = Math.Min(1 - scroll.Normalized.Y, 1) * hidden;
        scroll.Normalized = new(0, 1 - Math.Max(Math.Min(above, top), bottom - seen) / hidden);

        float HeightTo(int end) => NativeTextService.GetDisplayHeight(textComponent, now[..end]);
    }
}
