/*
 * Fills a scrolling grid with one templated cell per badge, and hands each cell the whole list,
 * the shared selection and the tap callback.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto.Master;

/// <summary>The grid of the badge picker.</summary>
public sealed class ProfileBadgeLayout : LayoutGroupScrollRect
{
    [FromTemplate] ProfileBadgeLayoutItem cellTemplate = null!;

    public void Setup(IReadOnlyList<ClientItemMst> badges, ReadOnlyReactiveProperty<string> selected, Action<ClientItemMst> onSelect) =>
        Initialize(badges.Count, cellTemplate, cell => cell.Initialize(badges, selected, onSelect), clear: true);
}
