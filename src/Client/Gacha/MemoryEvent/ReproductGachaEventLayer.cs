/*
 * Draws the book from the last detail given to Show, and updates its timers and buttons each
 * second. With an open memory it counts down to the end and then raises Expired; without one it
 * shows the cooling time or the button that opens the book. Taps leave as observables for the
 * owner to act on. OnOpen rents the render target for the avatars' picture, so RenderTexture is
 * set only between opening and closing.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.ReproductGachaEvent;
using Varnel.Ostrel.Shop;

/// <summary>The event's front: the book, which is closed, cooling down or open at a memory, the avatars and the stamp card.</summary>
[Screen(SubLayerType.ReproductGachaEventLayer, LayerType.Middle)]
public sealed class ReproductGachaEventLayer : AbstractSubLayer
{
    /// <summary>
    /// Both are in milliseconds: less than 100 left of the cooling counts as over, and 360,000 is
    /// six minutes.
    /// </summary>
    const long CoolSlack = 100, LastMinutes = 360_000;

    static readonly Color BookGrayColor = new(0.8f, 0.8f, 0.8f, 1);

    [FromTemplate] Node bookClose = null!, bookOpen = null!, bookOpenEff = null!;
    [FromTemplate] Node coolTimerFrame = null!, remainTimerFrame = null!, remainLimitTimerFrame = null!;
    [FromTemplate] Image closeBookImage = null!;
    [FromTemplate] ThemeCard themeCard = null!;
    [FromTemplate] Label remainTimer = null!, remainLimitTimer = null!, coolTimer = null!;
    [FromTemplate] Q7Button buttonOpenReproduct = null!, buttonCoolTime = null!, buttonGotoGacha = null!;
    [FromTemplate] Q7Button buttonClose = null!, buttonCloseProduct = null!;
    [FromTemplate] Picture avorinImage = null!;

    readonly Signal<Unit> backPressed = new();
    DetailInfo? detail;

    [FromTemplate] public ReproductGachaEventStamp StampCard { get; private set; } = null!;

    /// <summary>Takes the picture of the avatars.</summary>
    public RenderTarget? RenderTexture { get; private set; }

    public Observable<Unit> OpenClicked => buttonOpenReproduct.Clicked;
    public Observable<Unit> GotoGachaClicked => buttonGotoGacha.Clicked;
    public Observable<Unit> CloseMemoryClicked => buttonCloseProduct.Clicked;
    public Observable<Unit> Leaving => buttonClose.Clicked.Merge(backPressed);

    /// <summary>The open memory's time is over. The screen rests until it is shown a new detail.</summary>
    public Signal<Unit> Expired { get; } = new();

    public void Show(DetailInfo shown, Func<string, ClientItemMst?> getMaster)
    {
        detail = shown;
        var memory = shown.OpenThemeInfo;
        bookOpen.Active = memory is not null;
        bookClose.Active = memory is null;
        if (memory is not null) themeCard.Show(new ThemeItem(memory.ThemeInfo));
        StampCard.Setup(shown.StampCard ?? new(), getMaster);
        // Has to follow Setup, which rebuilds the stamps and would drop the mark.
        StampCard.Refresh(memory?.ThemeInfo.ThemeId ?? 0);
        RefreshView();
    }

    protected override Task OnOpen()
    {
        var size = avorinImage.Box.Rect.Size;
        avorinImage.Source = RenderTexture = RenderTarget.Rent((int)size.X, (int)size.Y);
        // This button only shows that the book is cooling, and can't be pressed.
        buttonCoolTime.Interactable = false;
        TimeUtility.GetSecondsUpdateObservable().Subscribe(_ => RefreshView()).AddTo(this);
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        // The picture is switched off before its target goes back, so it doesn't draw from one
        // that was returned.
        avorinImage.Enabled = false;
        RenderTexture?.Return();
        RenderTexture = null;
        return base.OnClose(force);
    }

    /// <summary>
    /// Back doesn't close the screen here; it joins the close button in Leaving, and the owner
    /// decides.
    /// </summary>
    protected override void OnBack(BackReason reason) => backPressed.Raise(Unit.Default);

    void RefreshView()
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        if (detail?.OpenThemeInfo is { } memory)
        {
            remainTimer.Text = remainLimitTimer.Text = TimeExtention.FormatTimeUntilDHM(memory.EndTime);
            remainLimitTimerFrame.Active = memory.EndTime - now < LastMinutes;
            remainTimerFrame.Active = !remainLimitTimerFrame.Active;
            // At the exact end the memory still counts as open; it expires at the first update
            // after that.
            if (memory.EndTime >= now) return;

            // Cleared before the signal, so the next second doesn't raise it again, and a detail
            // that a listener shows at once isn't wiped.
            detail = null;
            Expired.Raise(Unit.Default);
        }
        else if (detail is not null)
        {
            // With 100 left the book still cools; with 99, or a time in the past, it can be
            // opened.
            var isCooling = detail.CoolTime - now >= CoolSlack;
            if (isCooling) coolTimer.Text = TimeExtention.FormatTimeUntilDHM(detail.CoolTime);
            buttonCoolTime.Node.Active = coolTimerFrame.Active = isCooling;
            buttonOpenReproduct.Node.Active = bookOpenEff.Active = !isCooling;
            closeBookImage.Color = isCooling ? BookGrayColor : Color.White;
        }
    }
}
