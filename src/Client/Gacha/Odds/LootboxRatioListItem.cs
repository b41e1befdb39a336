/*
 * Fills a cloned row: the item summaries and rate are set once, while the changed rate follows its
 * terms for as long as the row lives.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;

/// <summary>A row of the odds screen: one item or a pair, and its rate, which follows a rate-up.</summary>
public sealed class LootboxRatioListItem : Component
{
    [FromTemplate] ItemSummary[] items = [];
    [FromTemplate] Label rateLabel = null!;
    [FromTemplate] Node strikethrough = null!;
    [FromTemplate] Label ratioChange = null!;
    [FromTemplate] Node separator = null!;

    public void Setup(RatioParam row, string note, bool last, RatioItemActions actions)
    {
        Node.Active = true;
        // Zip stops at the shortest list, so a pair needs a template with two summaries.
        foreach (var (summary, master, have) in items.Zip(row.Master, row.Have)) summary.Show(master, Size.X128, note, have, actions);
        separator.Active = !last;
        rateLabel.Text = $"{row.Ratio}%";
        rateLabel.Node.Active = row.Ratio != "";
        ratioChange.Text = $"{row.ChangeRatio}%";
        // Watch reports at once, so strikethrough and new rate are right from the start and switch
        // together afterwards.
        if (row.ChangeRatio != "")
            row.RatioChangeTerms.Watch().Subscribe(term => strikethrough.Active = ratioChange.Node.Active = term != null).AddTo(this);
    }
}
