/*
 * Shows one promotion and reports its theme when tapped. Setup runs once for each banner, while
 * UpdateBanner runs again whenever ZurarOvevBanner reuses it for another promotion.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto.Store;

/// <summary>One promotion's picture and title. Only the one in the centre is lit and takes taps.</summary>
public sealed class ZurarOvevBannerUnit : Component
{
    const int TitleLimit = 23;

    static readonly Color Dimmed = new(2 / 3f, 2 / 3f, 2 / 3f, 1);

    [FromTemplate] Label title = null!;
    [FromTemplate] Q7RawImage picture = null!;
    [FromTemplate] Q7Button button = null!;

    int themeId;

    /// <summary>
    /// A title of 23 characters stays whole; one of 24 is cut to 22 plus the ellipsis, so the
    /// result never exceeds 23.
    /// </summary>
    public static string FormatTitle(string title) => title.Length <= TitleLimit ? title : title[..(TitleLimit - 1)] + "…";

    public void Setup(PromotionInfo promotionInfo, Action<int> openGacha)
    {
        Node.Active = true;
        UpdateBanner(promotionInfo);
        // The handler reads the field at the time of the tap, so a reused banner opens its present
        // promotion without subscribing again.
        button.Clicked.Subscribe(_ => openGacha(themeId)).AddTo(this);
    }

    public void UpdateBanner(PromotionInfo promotionInfo)
    {
        themeId = promotionInfo.ThemeId;
        title.Text = FormatTitle(promotionInfo.Title);
        picture.SetTextureAsync(promotionInfo.BannerUrl, setNativeSize: false);
        if (promotionInfo.BannerUrl == "") picture.Node.Active = false;
    }

    public void SetCenter(bool isCenter)
    {
        Name = isCenter ? "promotion" : "waiting";
        picture.Color = isCenter ? Color.White : Dimmed;
        button.Interactable = isCenter;
    }
}
