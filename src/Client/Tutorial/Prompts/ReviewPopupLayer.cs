/*
 * Wires three buttons to one shared ending: Choose raises the button's own signal, opens an
 * address if there is one, and closes the popup. The opener subscribes to the observables to learn
 * the choice, and must call Setup, since the buttons do nothing before it.
 */
namespace Varnel.Ostrel.Tutorial;

/// <summary>Asks for a review in the store, or for a message to support. Only one of its three buttons closes it.</summary>
[Screen(SubLayerType.ReviewPopup, LayerType.Front, LayerStyle.Popup)]
public sealed class ReviewPopupLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Q7Button inquiryButton = null!;

    readonly Signal<Unit> openStore = new(), openInquiry = new(), close = new();

    public Observable<Unit> OpenStoreObservable => openStore;
    public Observable<Unit> OpenInquiryObservable => openInquiry;
    public Observable<Unit> CloseObservable => close;

    /// <summary>
    /// Each call adds subscriptions that last as long as the layer, so a second call would make one
    /// tap count twice.
    /// </summary>
    public void Setup(string storeUrl, string inquiryUrl)
    {
        confirmButton.Clicked.Subscribe(_ => Choose(openStore, storeUrl)).AddTo(this);
        inquiryButton.Clicked.Subscribe(_ => Choose(openInquiry, inquiryUrl)).AddTo(this);
        closeButton.Clicked.Subscribe(_ => Choose(close, url: null)).AddTo(this);
    }

    protected override void OnBack(BackReason reason) { }

    /// <summary>
    /// Listeners hear the choice before the browser opens and the layer closes. A null url, as the
    /// close button passes, opens nothing.
    /// </summary>
    void Choose(Signal<Unit> choice, string? url)
    {
        choice.Raise(Unit.Default);
        if (url != null) Device.OpenUrl(url);
        Close();
    }
}
