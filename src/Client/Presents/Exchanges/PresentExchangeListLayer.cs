/*
 * Passes the loaded exchanges on to its rows, shows a notice when there are none, and leaves
 * reloading and the gift button to its caller.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Proto;

/// <summary>Lists the player's exchanges.</summary>
[Screen(SubLayerType.PresentExchangeListLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class PresentExchangeListLayer : AbstractSubLayer
{
    [FromTemplate] Q7ScrollRect scroll = null!;
    [FromTemplate] Node listItemNone = null!;
    [FromTemplate] Q7Button giftButton = null!;

    [FromTemplate] public PresentExchangeListLayout ListLayout { get; private set; } = null!;

    /// <summary>
    /// Tells a list that is still to come from one that came empty, as Source is empty in both
    /// cases.
    /// </summary>
    public bool IsLoaded { get; private set; }

    public Observable<Unit> GiftClicked => giftButton.Clicked;
    public Observable<Unit> ReloadRequested => scroll.Reload;

    protected override bool MutesAvatars => true;

    public void UpdateExchangeList(IReadOnlyList<ExchangeSummary> list)
    {
        IsLoaded = true;
        ListLayout.UpdateSource(list);
        listItemNone.Active = list.Count == 0;
    }

    /// <summary>
    /// False as well while nothing has been loaded.
    /// </summary>
    public bool Lists(string mycode) => ListLayout.Source.Any(exchange => exchange.PeerUserInfo.Mycode == mycode);
}
