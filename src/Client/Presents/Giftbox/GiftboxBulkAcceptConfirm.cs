namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Sums the box up, and asks whether to receive all of it.</summary>
[Screen(SubLayerType.GiftboxBulkAcceptConfirm, LayerType.Middle, LayerStyle.Popup)]
public sealed class GiftboxBulkAcceptConfirm : AbstractSubLayer
{
    /// <summary>In the order of the rows.</summary>
    [FromTemplate] List<GiftGroup> giftGroups = [];
    [FromTemplate] GiftboxBulkAcceptConfirmItem rowTemplate = null!;
    [FromTemplate] Q7Button btnOpenAllOnly = null!;
    [FromTemplate] Q7Button btnOpenAll = null!;
    [FromTemplate] Q7Button btnOpenWithoutTickets = null!;

    bool? takesLimited;

    /// <summary>Whether time-limited gifts are to be received too; null for nothing at all. Ends as the popup begins to close.</summary>
    public async Task<bool?> AskAsync(IReadOnlyDictionary<GiftboxConfirmType, GiftboxConfirmData> totals, CancellationToken token)
    {
        var hasLimited = totals.Values.Any(total => total.HasLimitedItem);
        btnOpenAllOnly.Node.Active = !hasLimited;
        btnOpenAll.Node.Active = btnOpenWithoutTickets.Node.Active = hasLimited;

        var rows = rowTemplate.Repeat(giftGroups.Where(group => totals.ContainsKey(group.Type)));
        foreach (var (row, group) in rows)
        {
            var total = totals[group.Type];
            var content = $"{group.Category.ToConfirmUnitString(group.ItemType, total.TotalValue)}（{total.TotalCount}件）";
            row.Setup(group.Image, group.Label, content, total.HasLimitedItem, isLast: row == rows[^1].Widget);
        }
        await WaitClosingAsync(token);
        return takesLimited;
    }

    protected override Task OnOpen()
    {
        btnOpenAllOnly.Clicked.Merge(btnOpenAll.Clicked).Subscribe(_ => Answer(takesLimited: true)).AddTo(this);
        btnOpenWithoutTickets.Clicked.Subscribe(_ => Answer(takesLimited: false)).AddTo(this);
        return base.OnOpen();
    }

    void Answer(bool takesLimited)
    {
        this.takesLimited = takesLimited;
        Close();
    }

    sealed class GiftGroup
    {
        [FromTemplate] public GiftboxConfirmType Type { get; init; }
        [FromTemplate] public Sprite? Image { get; init; }
        [FromTemplate] public string Label { get; init; } = "";

        /// <summary>With the item type, it decides the unit.</summary>
        [FromTemplate] public ItemCategory Category { get; init; }
        [FromTemplate] public ItemType ItemType { get; init; }
    }
}
