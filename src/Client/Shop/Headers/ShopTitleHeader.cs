/*
 * Shows the sprite and name of a store kind, and hides the strip when the holder has no sprite for
 * it.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Proto;

/// <summary>Names the kind of store on show.</summary>
[Screen(SubLayerType.ShopTitleHeader, LayerType.Middle, LayerStyle.Header)]
public sealed class ShopTitleHeader : AbstractSubLayer
{
    [FromTemplate] Node strip = null!;
    [FromTemplate] Image titleImage = null!;
    [FromTemplate] Label titleLabel = null!;
    [FromTemplate] ShopTitleSpriteHolder holder = null!;

    public override bool IgnoreBack => true;

    public void UpdateContent(StoreType type)
    {
        titleImage.Sprite = holder.Get(type);
        // The two enums are matched by member name, so a named kind without a namesake in
        // ThemeIconType gets an empty label.
        titleLabel.Text = Enum.TryParse<ThemeIconType>(type.ToString(), out var kind) ? ThemeKindIcon.NameOf(kind) : "";
        strip.Active = titleImage.Sprite is not null;
    }
}
