namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

public static class RarityColors
{
    /// <summary>Picks from a template's colours for normal, rare and super rare. What has no rarity looks normal.</summary>
    public static Color OfRarity(this Color[] colors, ItemRarity rarity) => colors[Math.Clamp((int)rarity - 1, 0, colors.Length - 1)];
}
