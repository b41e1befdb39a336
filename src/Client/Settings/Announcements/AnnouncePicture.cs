namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;

/// <summary>
/// An announcement's picture, with the end of its sale. It keeps its width; its height follows the picture. That may be there before the
/// first layout, so templates give the width that the layout will.
/// </summary>
public sealed class AnnouncePicture : Component
{
    [FromTemplate] Q7RawImage picture = null!;
    [FromTemplate] Node saleTerm = null!;
    [FromTemplate] Label saleTermText = null!;

    /// <summary>Without an address it is hidden.</summary>
    public void Show(string url, Term? sale, Action? onShown = null)
    {
        Node.Active = url != "";
        saleTerm.Active = sale is { EndTime: not 0 };
        if (sale != null) saleTermText.Text = TimeExtention.Local(sale.EndTime).FormatTimeMD_W_HHMM() + "まで";
        picture.SetTextureAsync(url, setNativeSize: false, onFinish: () =>
        {
            if (picture.Source is Texture texture) Box.Grow = Box.Grow with { Y = Box.Rect.Width * texture.Height / texture.Width };
            onShown?.Invoke();
        });
    }
}
