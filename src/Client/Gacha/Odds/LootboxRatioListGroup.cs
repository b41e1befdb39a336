/*
 * Fills one titled block of the odds screen by cloning a row template for each entry, with odds in
 * Setup or with presents in SetupPresent. Both append to what is there, so a group is meant to be
 * filled once.
 */
namespace Varnel.Ostrel.Gacha;

/// <summary>Rows of the odds screen under one title.</summary>
public sealed class LootboxRatioListGroup : Component
{
    [FromTemplate] Image titleBackground = null!;
    [FromTemplate] Label titleLabel = null!;
    [FromTemplate] LootboxRatioListItem itemTemplate = null!;
    [FromTemplate] LootboxRatioListItem bivarItemTemplate = null!;
    [FromTemplate] LootboxRatioListItem presentItemTemplate = null!;
    [FromTemplate] Color pinkColor;

    public void Setup(string title, IReadOnlyList<RatioParam> rows, RatioItemActions actions)
    {
        titleLabel.Text = title;
        // Two items take the pair's template, one the plain template, and any other count is
        // skipped. Index comes before Where, so index is the place in the full list.
        foreach (var (index, row) in rows.Index().Where(entry => entry.Item.Master.Length is 1 or 2))
            (row.Master.Length == 2 ? bivarItemTemplate : itemTemplate).Clone(Node).Setup(row, note: "", index == rows.Count - 1, actions);
    }

    public void SetupPresent(string title, IReadOnlyList<PresentParam> presents, RatioItemActions actions)
    {
        titleLabel.Text = title;
        titleBackground.Color = pinkColor;
        foreach (var (index, present) in presents.Index())
        {
            // A present has no odds: the empty texts hide the rate and keep the row from watching
            // terms.
            var row = new RatioParam([present.Master], [present.Have], Ratio: "", ChangeRatio: "", RatioChangeTerms: []);
            presentItemTemplate.Clone(Node).Setup(row, present.Description, last: index == presents.Count - 1, actions);
        }
    }
}
