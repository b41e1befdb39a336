/*
 * Shows a section's heading, with its end time if it has one, as soon as the picture's callback
 * arrives.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto;

/// <summary>The heading of a section. It comes with its picture.</summary>
public sealed class VoziShopBannerItem : Component
{
    [FromTemplate] Q7RawImage rawImage = null!;
    [FromTemplate] Label expireTimeLable = null!;

    public void Setup(string rawUrl, Term? term, Action onShown)
    {
        Node.Active = false;
        rawImage.SetTextureAsync(rawUrl, setNativeSize: false, () =>
        {
            // The heading is made visible before onShown, so the caller finds it active.
            Node.Active = true;
            onShown();
        });
        // An end time of 0 counts as no end, and the label stays hidden.
        expireTimeLable.Node.Active = term is { EndTime: not 0 };
        if (term is not null) expireTimeLable.Text = $"{TimeExtention.Local(term.EndTime).FormatTimeMD_W_HHMM()}まで";
    }
}
