/*
 * Scrolls once per opening: OnEnable only sets a flag, and the next OnLate takes it back and moves
 * the list.
 */
namespace Varnel.Ostrel;

/// <summary>Opens a long list of options at the chosen one.</summary>
public sealed class DropdownScrollTemplate : Component
{
    bool opened;

    protected override void OnEnable() => opened = true;

    protected override void OnLate()
    {
        if (!opened) return;

        opened = false;
        if (Node.Above<Dropdown>() is not { } dropdown || Node.Get<ScrollView>() is not { } scroll) return;
        if (scroll.Content.Find("Item") is not Box item) return;

        var rest = scroll.Content.Rect.Height - (scroll.Viewport ?? scroll.Box).Rect.Height;
        // The position counts from 1 at the top down to 0. With 700 of overflow and rows of 50,
        // index 7 gives 1 - 350/700 = 0.5; a list that fits is left alone.
        if (rest > 0) scroll.Normalized = new(0, 1 - Math.Clamp(item.Rect.Height * dropdown.Index / rest, 0, 1));
    }
}
