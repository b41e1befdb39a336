/*
 * Shows promotions in a row of banners and moves the row one place at a time, by button, by flick
 * or after a rest. The list of banners is kept in the order seen on screen, with the current
 * promotion in the middle, and each move takes the banner from one end, gives it a new promotion
 * and puts it at the other. Setup must run before a move can happen, and a move in progress blocks
 * the next.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto.Store;

/// <summary>A store's promotions as an endless strip that turns by itself. Five banners serve any number of them.</summary>
public sealed class ZurarOvevBanner : Component
{
    const int PoolSize = 5, Middle = PoolSize / 2;
    const double SlideTime = 0.3;

    [FromTemplate] float nextTime = 5, bannerOffset = 5;
    [FromTemplate] ZurarOvevBannerUnit bannerTemplate = null!;
    [FromTemplate] ZurarOvevBannerPager pager = null!;
    [FromTemplate] Q7Button nextButton = null!, backButton = null!;
    [FromTemplate] FlickGesture flick = null!;

    /// <summary>From left to right.</summary>
    readonly List<ZurarOvevBannerUnit> banners = [];

    IReadOnlyList<PromotionInfo> promotions = [];
    Action<string>? playSe;
    int currentIndex;
    double restTime;
    Sequence? slide;

    bool Turns => promotions.Count > 1;

    /// <summary>Replaces whatever it showed before.</summary>
    public void Setup(IReadOnlyList<PromotionInfo> promotionInfoList, Action<int> onTapBanner, Action<string> playSe)
    {
        // The running slide moves banners that are about to be destroyed. The field is cleared as
        // well, since Slide does nothing while it is set.
        slide?.Kill();
        slide = null;
        foreach (var banner in banners) banner.Node.Destroy();
        banners.Clear();
        promotions = promotionInfoList;
        this.playSe = playSe;
        currentIndex = 0;
        restTime = 0;

        // Two promotions or more get all five banners, repeating promotions if need be; a single
        // one gets one banner, and an empty list gets none.
        var count = Turns ? PoolSize : promotions.Count;
        // Five banners take the places -2 to 2, and a single one takes place 0. With none the loop
        // never runs, so PromotionAt doesn't divide by zero.
        for (var place = -(count / 2); banners.Count < count; place++)
        {
            var banner = bannerTemplate.Clone(bannerTemplate.Node.Parent);
            banner.Setup(PromotionAt(place), onTapBanner);
            banner.SetCenter(place == 0);
            banner.Box.Shift = banner.Box.Shift with { X = PositionOf(place) };
            banners.Add(banner);
        }
        pager.Setup(Turns ? promotions.Count : 0);
        nextButton.Node.Active = backButton.Node.Active = Turns;
    }

    public void SetActiveBanner(bool active) => Node.Active = active;

    public void OnNextBanner() => Slide(direction: 1);

    public void OnBackBanner() => Slide(direction: -1);

    protected override void OnCreate()
    {
        nextButton.Clicked.Subscribe(_ => OnNextBanner()).AddTo(this);
        backButton.Clicked.Subscribe(_ => OnBackBanner()).AddTo(this);
        flick.Ended.Where(_ => Turns).Subscribe(_ =>
        {
            playSe?.Invoke(UISeType.TabMove.ToName());
            // A flick to the right brings back the previous promotion; any other brings the next.
            Slide(flick.Flick.X > 0 ? -1 : 1);
        }).AddTo(this);
    }

    protected override void OnUpdate()
    {
        restTime += Time.Delta;
        if (restTime >= nextTime) OnNextBanner();
    }

    /// <param name="place">Counted from the centre to the right.</param>
    PromotionInfo PromotionAt(int place) => promotions[(currentIndex + place + PoolSize * promotions.Count) % promotions.Count];

    /// <summary>
    /// One step is a banner's width plus the gap, so place 0 is at X = 0.
    /// </summary>
    float PositionOf(int place) => place * (bannerTemplate.Box.Grow.X + bannerOffset);

    /// <summary>The banner that leaves at one end comes back at the other.</summary>
    void Slide(int direction)
    {
        // A call during a slide is dropped, not queued.
        if (!Turns || slide is not null) return;

        restTime = 0;
        // Adding the count keeps the index from going negative: with 3 promotions, a step back
        // from 0 gives (0 - 1 + 3) % 3 = 2.
        currentIndex = (currentIndex + direction + promotions.Count) % promotions.Count;
        pager.UpdatePager(currentIndex);

        // For direction 1 this is index 0, which moves to index 4; for -1 it is index 4, which
        // moves to index 0.
        var recycled = banners[Middle - direction * Middle];
        banners.Remove(recycled);
        banners.Insert(Middle + direction * Middle, recycled);
        recycled.UpdateBanner(PromotionAt(direction * Middle));
        // It is set down at its final place at once, so its own tween below goes nowhere while the
        // other four move one step.
        recycled.Box.Shift = recycled.Box.Shift with { X = PositionOf(direction * Middle) };

        slide = new Sequence(this);
        foreach (var (index, banner) in banners.Index())
        {
            banner.SetCenter(index == Middle);
            slide.Join(banner.Box.TweenShiftX(PositionOf(index - Middle), SlideTime));
        }
        slide.OnDone(() => slide = null);
    }
}
