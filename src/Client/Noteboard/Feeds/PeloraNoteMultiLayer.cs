/*
 * Shows the pages of the chosen range under a title that names it. Setup ties the title and the
 * attention button to the filter's range and turns on both rows of the filter bar. The handler
 * subscribes to the two buttons and fills the list.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using static PeloraNoteOptionType;

/// <summary>The feed: everyone's pages, the friends', or those that the player has clipped.</summary>
[Screen(SubLayerType.PeloraNoteMultiLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class PeloraNoteMultiLayer : AbstractPeloraNotePagesLayer
{
    /// <summary>
    /// A range that can be set on the filter needs an entry here, as the lookup in Setup throws for
    /// a missing key.
    /// </summary>
    static readonly Dictionary<PeloraNoteFilterType, string> Titles = new()
    {
        [PeloraNoteFilterType.All] = "みんなのノート",
        [PeloraNoteFilterType.Friend] = "フレンドのノート",
        [PeloraNoteFilterType.Watching] = "クリップしたノート",
    };

    [FromTemplate] Label title = null!;
    [FromTemplate] Q7Button attentionButton = null!, switchMyselfNoteButton = null!;

    public Observable<Unit> SwitchMyselfNoteObservable => switchMyselfNoteButton.Clicked;
    public Observable<Unit> OpenAttentionObservable => attentionButton.Clicked;

    protected override bool MutesAvatars => true;

    public void Setup(PeloraNoteFilterData filter)
    {
        // A null range is passed over, so the title and the button keep their last state.
        filter.FilterType.Where(type => type != null).Subscribe(type =>
        {
            title.Text = Titles[type!.Value];
            attentionButton.Node.Active = type != PeloraNoteFilterType.Watching;
        }).AddTo(this);
        PageList.SetOffsetPadding(top: 0, bottom: 200);
        FilterBar.Setup(filter, useTop: true, useBottom: true);
    }

    public override List<PeloraNoteOptionType> GetOptionTypes(PeloraNoteData noteData) =>
        [CopyTitle, ReportPage, AddConcealmentWordFromTitle];
}
