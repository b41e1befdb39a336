/*
 * Builds a notification card on a canvas of its own and slides it in from above the screen. Show
 * lays the card out through Fill, Cut and Write, then starts a sequence that brings it down, holds
 * it and takes it back up. The end of the sequence and a tap both destroy the root box that holds
 * it all.
 */
namespace Engine;

using System.Globalization;
using System.Text;
using SkiaSharp;

/// <summary>Shows a notification for a while at the top of the screen, over everything. A tap sends it away.</summary>
static class Banner
{
    const double Stays = 5, Slides = 0.3;
    const float Height = 112, Gap = 16;

    static readonly Color paper = new Rgba(0xFF, 0xF9, 0xF0), shade = new Rgba(0x5A, 0x46, 0x36, 0x29);

    public static void Show(Notification message)
    {
        var root = new Box("notification");
        root.KeepAcrossScenes();
        root.Add<Canvas>().Order = int.MaxValue;

        var card = Fill(new("card", root), new(Gap, 0, Gap, 0));
        // With both anchors on the top edge and the pivot at the card's foot, the added height
        // goes upward, out of sight.
        card.AnchorMin = new(0, 1);
        card.Pivot = new(0.5f, 0);
        card.Grow += new Vector2(0, Height);
        // Edges run left, top, right, bottom. Negative ones reach beyond the card, here 6 below
        // it.
        Cut(card, "shadow", shade, new(-2, 4, -2, -6));
        Cut(card, "paper", paper, default);
        Write(card, "title", message.Title, new(28, 14, 28, 62), 26).Bold = true;
        Write(card, "text", message.Text, new(28, 54, 28, 10), 24).Overflow = Overflow.Dots;

        var button = card.Add<Button>();
        button.Clicked.Subscribe(_ => root.Destroy());
        // Moving down by 112 + 16 = 128 leaves the card's top 16 below the screen's edge.
        new Sequence(root)
            .Then(card.TweenShift(new(0, -Height - Gap), Slides))
            .Then(card.TweenShift(new(0, 0), Slides).Delay(Stays))
            .Call(root.Destroy);
    }

    static void Cut(Box card, string name, Color color, Insets edges)
    {
        var shape = Fill(new(name, card), edges);
        shape.Add<Mask>().Radius = 20;
        Fill(new("fill", shape), default).Add<Image>().Color = color;
    }

    static Label Write(Box card, string name, string text, Insets edges, float size)
    {
        var label = Fill(new(name, card), edges).Add<Label>();
        label.Text = Legible(text);
        label.Size = size;
        label.Align = Align.TopLeft;
        return label;
    }

    /// <summary>Leaves out the emoji for which this machine has no font.</summary>
    static string Legible(string text) =>
        string.Concat(text.EnumerateRunes().Where(rune =>
            Rune.GetUnicodeCategory(rune) != UnicodeCategory.OtherSymbol || Fonts.Fallback(rune, SKFontStyle.Normal) != null));

    /// <summary>Stretches a box over its parent, but for these edges.</summary>
    static Box Fill(Box box, Insets edges)
    {
        box.AnchorMin = Vector2.Zero;
        box.AnchorMax = Vector2.One;
        box.OffsetMin = new(edges.Left, edges.Bottom);
        // Offsets count right and up from the anchors, so insets from these two sides are negated.
        box.OffsetMax = new(-edges.Right, -edges.Top);
        return box;
    }
}
