namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;

/// <summary>The bar with the lists of one main tab. Most of them differ only in their templates.</summary>
public class DressupSubFooter : DressupCategorySelectLayer<DetailCategory>
{
    /// <summary>Hair comes in sets, so the lists of its parts have news when the sets have.</summary>
    public void UpdateNewBadge(IReadOnlyCollection<DetailCategory> newTypes) =>
        ShowBadges(category => newTypes.Contains(category.IsHairType() ? DetailCategory.Hair : category));
}
