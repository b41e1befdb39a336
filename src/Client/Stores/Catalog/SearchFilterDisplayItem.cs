/*
 * Fills a chip in one of three ways and measures it, so that the search bar can subtract its width
 * from the room left. Rarities and colours become icons spawned from one template, while texts go
 * into the label.
 */
namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>One chip of the search bar. It is filled once, and answers its width.</summary>
public sealed class SearchFilterDisplayItem : Component
{
    const int MostColors = 3;

    [FromTemplate] Image iconTemplate = null!;
    [FromTemplate] Label label = null!, leader = null!;
    [FromTemplate] ItemRaritySpriteHolder raritySprites = null!;
    [FromTemplate] ColorTypeSettingHolder colors = null!;

    public float Padding => Row.Insets.Left + Row.Insets.Right;

    Row Row => Node.Get<Row>()!;

    public float SetRarity(IReadOnlyList<ItemRarity> rarities)
    {
        foreach (var rarity in rarities) AddIcon(raritySprites.Get(rarity), Color.White).NativeSize();
        return Measure();
    }

    /// <summary>Three swatches at most, then dots.</summary>
    public float SetColor(IReadOnlyList<ColorType> chosen)
    {
        foreach (var (sprite, tint) in chosen.Take(MostColors).Select(colors.Get)) AddIcon(sprite, tint);
        leader.Node.Active = chosen.Count > MostColors;
        // Put last among the children, so that the dots follow the swatches just spawned.
        leader.Node.Index = Node.Children.Count - 1;
        return Measure();
    }

    /// <summary>Cuts the texts to the width. If nothing of them fits, the chip goes.</summary>
    public float SetText(IEnumerable<string> texts, float max)
    {
        label.Node.Active = true;
        // The limit is for the whole chip, so the text gets what the padding leaves: of 100 with a
        // padding of 20, it gets 80.
        label.SetTextLimitLengthByWidth(string.Join('、', texts), max - Padding);
        if (label.Text != "" && max > Padding) return Measure();

        Node.Destroy();
        return 0;
    }

    Image AddIcon(Sprite? sprite, Color tint)
    {
        var icon = iconTemplate.Spawn(Node);
        // Without a sprite the icon keeps the template's.
        icon.Sprite = sprite ?? icon.Sprite;
        icon.Color = tint;
        return icon;
    }

    float Measure()
    {
        // The caller needs the width within this call, so the layout runs now, after the icons or
        // text were set.
        Layout.Now(Box);
        return Box.Rect.Width;
    }
}
