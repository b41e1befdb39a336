/*
 * Lists what a VoziShopModel offers and turns taps into signals; the layer itself buys nothing.
 * Setup throws the old rows away, spawns new ones from templates in a fixed order, then fills the
 * bonus gauge and scrolls to the section that the key names. While rows are spawned, rowsAbove
 * records how many come before that section, and ScrollToSection turns the count into a position.
 * OnHeading repeats the scroll for a heading, as long as the list still stands where it was put.
 * RefreshSubscriptionItems may follow Setup to update the passes without a rebuild.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>The Vozi shop: the month's gauge over one list of all that is sold.</summary>
[Screen(SubLayerType.VoziShopLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class VoziShopLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button settlementButton = null!;
    [FromTemplate] Q7Button transactionButton = null!;
    [FromTemplate] Q7Button bonusDetailButton = null!;
    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] VoziShopBannerItem bannerTemplate = null!;
    [FromTemplate] VoziTimesaleItem timesaleTemplate = null!;
    [FromTemplate] VoziPackageLayout limitedPackageTemplate = null!;
    [FromTemplate] VoziPackageLayout packageTemplate = null!;
    [FromTemplate] VoziPackageLayout exclusiveTicketTemplate = null!;
    [FromTemplate] VoziProductLayout mainProductTemplate = null!;
    [FromTemplate] VoziSubscriptionItem subscriptionTemplate = null!;
    [FromTemplate] Node lineTemplate = null!;
    [FromTemplate] Node notes = null!;
    [FromTemplate] Node bonusRootObject = null!;
    [FromTemplate] BonusGauge gauge = null!;
    [FromTemplate] Label totalLabel = null!;

    readonly Signal<Unit> purchaseTimesale = new();
    /// <summary>
    /// The index comes from one shop's layout and says nothing alone, so it travels with that
    /// shop's id.
    /// </summary>
    readonly Signal<(string ShopId, int Index)> purchasePackageProduct = new();
    readonly Signal<int> purchaseMainProduct = new(), openBonusSubject = new();
    readonly Signal<(string ShopId, int Index, int RewardIndex)> openPackageRewardItem = new();
    readonly Signal<SubscriptionItem> openSubscriptionSubject = new();
    /// <summary>
    /// The passes now in the list, kept for RefreshSubscriptionItems. Setup must clear it along
    /// with the rows, or destroyed cells would be refreshed.
    /// </summary>
    readonly List<VoziSubscriptionItem> subscriptionCells = [];

    /// <summary>Those above the section that the key has named.</summary>
    int rowsAbove;

    /// <summary>Where the list was put to show that section. NaN while it is built.</summary>
    float place;

    public Observable<Unit> PurcahseTimesaleObservable => purchaseTimesale;
    public Observable<(string ShopId, int Index)> PurchasePackageObservable => purchasePackageProduct;
    public Observable<int> PurchaseMainObservable => purchaseMainProduct;
    public Observable<(string ShopId, int Index, int RewardIndex)> OpenPackageRewardObservable => openPackageRewardItem;
    public Observable<int> OpenBonusObservable => openBonusSubject;
    public Observable<Unit> OpenBonusDetailPageObservable => bonusDetailButton.Clicked;
    public Observable<SubscriptionItem> OpenSubscriptionObservable => openSubscriptionSubject;

    protected override bool MutesAvatars => true;

    public Observable<ExternalUrlPage> OpenWebObservable => Observable.Merge(
        settlementButton.Clicked.Select(_ => ExternalUrlPage.Settlement),
        transactionButton.Clicked.Select(_ => ExternalUrlPage.Transaction));

    Box Content => scrollRect.Content;

    /// <summary>Builds the list anew and shows it from the section that the key names.</summary>
    public void Setup(string key, VoziShopModel offer, Func<string, bool> checkRatioChangeItem)
    {
        foreach (var old in Content.Children.Where(child => child != notes).ToArray()) old.Destroy();
        subscriptionCells.Clear();
        // The notes are the one row that outlives a rebuild. They wait at the front while the
        // others are spawned, which is why the counts below subtract 1, and go to the end once the
        // list is complete.
        notes.Index = 0;
        rowsAbove = 0;
        // NaN equals nothing, itself included, so a heading that reports back during the build
        // fails the test in OnHeading and can't scroll a half-built list.
        place = float.NaN;

        AddTimesale(offer.TimesaleInfo);
        AddSection(VoziShopPage.Limited, offer.LimitedPackageInfos, limitedPackageTemplate);
        AddSection(VoziShopPage.Packs, offer.PackageInfos.Where(shop => !shop.IsExclusiveTicket), packageTemplate);
        AddSection(VoziShopPage.Exclusive, offer.PackageInfos.Where(shop => shop.IsExclusiveTicket), exclusiveTicketTemplate);
        // Both keys open at the same point, since passes and main products change places with the
        // subscription status. With a timesale (cell and line) and one limited shop (banner,
        // layout and line) above, the list holds 6 children including the notes, so rowsAbove is
        // 5.
        if (key is VoziShopPage.Main or VoziShopPage.Passes) rowsAbove = Content.Children.Count - 1;

        // One active pass is enough to put the main products first; otherwise the passes lead.
        var isSubscriber = offer.SubscriptionInfos.Any(pass => pass.BuyStatus);
        if (isSubscriber) AddMainProducts(offer.MainInfo);
        foreach (var pass in offer.SubscriptionInfos) AddSubscription(pass);
        if (!isSubscriber) AddMainProducts(offer.MainInfo);
        notes.Index = Content.Children.Count - 1;

        UpdateBonus(offer.PurchaseBonusProgress);
        ScrollToSection();

        void AddSection(string page, IEnumerable<PackShopInfo> shops, VoziPackageLayout template)
        {
            // Recorded before the shops are added, and even if there are none: the list then opens
            // at whatever follows.
            if (key == page) rowsAbove = Content.Children.Count - 1;
            foreach (var shop in shops) AddPacks(shop, template, checkRatioChangeItem);
        }
    }

    public void RefreshSubscriptionItems(IReadOnlyList<string> activeSubscriptionIds)
    {
        // Only the cells' status changes. The order of passes and main products stays as Setup
        // chose it.
        foreach (var cell in subscriptionCells) cell.RefreshStatus(activeSubscriptionIds.Contains(cell.ProductId));
    }

    void AddTimesale(PackShopInfo? sale)
    {
        if (sale is null) return;

        // VoziShopModel lets a sale through only with exactly one product, so the first exists and
        // is the whole sale.
        timesaleTemplate.Spawn(Content).Setup(sale.ProductInfoList[0], sale.Term, () => purchaseTimesale.Raise(Unit.Default));
        lineTemplate.Spawn(Content);
    }

    void AddPacks(PackShopInfo shop, VoziPackageLayout template, Func<string, bool> checkRatioChangeItem)
    {
        // The cells of a limited section count down by themselves.
        AddBanner(shop.BannerInfo, template == limitedPackageTemplate ? null : shop.Term);
        template.Spawn(Content).Setup(
            shop, index => purchasePackageProduct.Raise((shop.ShopId, index)),
            (index, reward) => openPackageRewardItem.Raise((shop.ShopId, index, reward)), checkRatioChangeItem);
        lineTemplate.Spawn(Content);
    }

    void AddMainProducts(MainVoziShopInfo? main)
    {
        // Without products the banner is left out too, or a heading would stand over nothing.
        if (main is not { ProductInfoList.Count: > 0 }) return;

        AddBanner(main.BannerInfo, main.Term);
        mainProductTemplate.Spawn(Content).Setup(main.IncreaseType, main.ProductInfoList, purchaseMainProduct.Raise);
    }

    void AddSubscription(SubscriptionItem pass)
    {
        var cell = subscriptionTemplate.Spawn(Content);
        // Tied to the cell, so it ends with the row when Setup destroys it.
        cell.TouchObservable.Subscribe(_ => openSubscriptionSubject.Raise(pass)).AddTo(cell);
        cell.Setup(pass);
        subscriptionCells.Add(cell);
    }

    void AddBanner(BannerInfo? banner, Proto.Term? term)
    {
        if (banner is { ImageUrl: not "" }) bannerTemplate.Spawn(Content).Setup(banner.ImageUrl, term, OnHeading);
    }

    void UpdateBonus(ProgressInfo? progress)
    {
        bonusRootObject.Active = progress is { MaxAmount: > 0 };
        if (progress is not { MaxAmount: > 0 }) return;

        totalLabel.Text = Yen.Price(progress.MonthTotalAmount);
        gauge.Setup(progress.MonthTotalAmount, progress.MaxAmount, progress.BonusInfoList, openBonusSubject.Raise);
    }

    /// <summary>Without its last headings, the list was perhaps too short for the section to come to the top.</summary>
    void OnHeading()
    {
        // place is the value last written to the shift, so the two differ once the player has
        // scrolled away, and the list isn't pulled back.
        if (Content.Shift.Y == place) ScrollToSection();
    }

    /// <summary>Headings whose pictures are still to come count already.</summary>
    void ScrollToSection()
    {
        // The heights are read right below, so the layout of newly spawned rows must be brought up
        // to date first.
        Layout.Now(Content);
        var offset = Content.Children.Take(rowsAbove).Sum(child => ((Box)child).Rect.Height);
        var most = Content.Rect.Height - ((Box)Content.Parent!).Rect.Height;
        // A fling that is still running would carry the list off the section.
        scrollRect.Velocity = Vector2.Zero;
        // The height of the rows above, limited to how far the list can go. With 900 above, 1500
        // of content and a view of 1000 it stops at 500; if headings further down bring the
        // content to 2000, the next call reaches 900. A list shorter than its view gives a
        // negative limit and stays at 0.
        place = Math.Max(0, Math.Min(offset, most));
        Content.Shift = Content.Shift with { Y = place };
    }
}
