/*
 * Takes each child of "color" as a choice and parses its name, so a swatch whose name Enum.Parse
 * can't read throws.
 */
namespace Varnel.Ostrel.Items;

/// <summary>Its swatches are named like their colours.</summary>
public sealed class SortingColorSelector() : SortingFilterSelector<ColorType>(ItemFilterType.Color)
{
    protected override IEnumerable<(ColorType, Q7Toggle)> FindChoices() =>
        Node.Find("color")!.Children.Select(swatch => (Enum.Parse<ColorType>(swatch.Name), swatch.Get<Q7Toggle>()!));
}
