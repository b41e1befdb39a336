namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Items;

/// <summary>The swatch of each colour by which items are filtered.</summary>
public sealed class ColorTypeSettingHolder : TintedSpriteHolder<ColorType>;
