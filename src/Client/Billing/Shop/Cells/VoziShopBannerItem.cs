namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto;

/// <summary>The heading of a section. It keeps its place while its picture loads, so that the list doesn't jump.</summary>
public sealed class VoziShopBannerItem : Component
{
    [FromTemplate] Q7RawImage rawImage = null!;
    [FromTemplate] Label expireTimeLable = null!;

    public void Setup(string rawUrl, Term? term)
    {
        expireTimeLable.Node.Active = false;
        rawImage.SetTextureAsync(rawUrl, setNativeSize: false, () => expireTimeLable.Node.Active = term is { EndTime: not 0 });
        if (term is not null) expireTimeLable.Text = $"{TimeExtention.Local(term.EndTime).FormatTimeMD_W_HHMM()}まで";
    }
}
