/*
 * Fills a card from a ThemeItem and adds one icon, cloned from a template, for each kind the theme
 * offers.
 */
namespace Varnel.Ostrel.Shop;

/// <summary>A theme's banner with its name, its term and its kinds.</summary>
public sealed class ThemeCard : Component
{
    [FromTemplate] Q7RawImage banner = null!;
    [FromTemplate] Label title = null!, schedule = null!;
    [FromTemplate] ThemeKindIcon categoryItemTemplate = null!;

    readonly List<ThemeKindIcon> kinds = [];

    public void Show(ThemeItem theme)
    {
        banner.SetTextureAsync(theme.Thumbnail, setNativeSize: false);
        title.Text = theme.Name;
        schedule.Text = $"{theme.StartDate.ToLocal().FormatTimeYYYYMD()}～{theme.EndDate.ToLocal().FormatTimeYYYYMD()}";
        // The card can be shown again for another theme, so the earlier clones go first; otherwise
        // the icons would pile up. The template isn't in the list and survives.
        foreach (var icon in kinds) icon.Node.Destroy();
        kinds.Clear();
        foreach (var (kind, _) in theme.Types)
        {
            kinds.Add(categoryItemTemplate.Clone(categoryItemTemplate.Node.Parent));
            kinds[^1].Show(kind);
        }
    }
}
