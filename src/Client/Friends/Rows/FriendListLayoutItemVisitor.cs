/*
 * Serves two kinds of element: the base class asks HeaderOf for a day's header row, and Show for a
 * single visit.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>A visit to the player's tree, or the day of the visits below.</summary>
public sealed class FriendListLayoutItemVisitor : FriendListLayoutItem
{
    [FromTemplate] CareButton visitButton = null!;
    [FromTemplate] Label visitTime = null!;
    [FromTemplate] Node visitorHarvest = null!;
    [FromTemplate] Node visitorWater = null!;
    [FromTemplate] Node newBadge = null!;

    protected override IEnumerable<(Q7Button, FriendActionType)> Buttons => [(visitButton.Button, FriendActionType.ReturnVisit)];

    /// <summary>
    /// The header's own VisitTime gives the day, so a time from today reads "今日" and one from the
    /// day before "昨日".
    /// </summary>
    protected override Observable<string> HeaderOf(LayoutData data) => Observable.Return(DateFormatVisitorHeader(data.VisitTime));

    protected override void Show(LayoutData data)
    {
        visitButton.Show(data.Care!);
        visitTime.Text = TimeExtention.FormatTimeAgo(data.VisitTime);
        // At most one of the two icons shows; an action that is neither Harvest nor Water leaves
        // both off.
        visitorHarvest.Active = data.Care!.TreeAction == TreeActionType.Harvest;
        visitorWater.Active = data.Care.TreeAction == TreeActionType.Water;
        newBadge.Active = data.NewBadge;
    }
}
