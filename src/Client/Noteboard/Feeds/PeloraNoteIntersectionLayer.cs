/*
 * Shows the exchanges with one player under a title with their nickname. The handler calls Setup
 * once the screen is open, then fills the list.
 */
namespace Varnel.Ostrel.Noteboard;

using static PeloraNoteOptionType;

/// <summary>The pages on which the player and one other have written to each other.</summary>
[Screen(SubLayerType.PeloraNoteIntersectionLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class PeloraNoteIntersectionLayer : AbstractPeloraNotePagesLayer
{
    [FromTemplate] Label title = null!;

    public override bool IsIntersection => true;

    public void Setup(string ownerNickname, PeloraNoteFilterData filter)
    {
        title.Text = $"{ownerNickname}さんとのやりとり";
        PageList.SetOffsetPadding(top: 20, bottom: 200);
        FilterBar.Setup(filter, useTop: true, useBottom: false);
    }

    /// <summary>
    /// The list holds pages of both writers, so the menu depends on whose page it is: reporting and
    /// hiding words are offered only for the partner's.
    /// </summary>
    public override List<PeloraNoteOptionType> GetOptionTypes(PeloraNoteData noteData) =>
        noteData.IsMine ? [CopyTitle] : [ReportPage, AddConcealmentWordFromTitle, CopyTitle];
}
