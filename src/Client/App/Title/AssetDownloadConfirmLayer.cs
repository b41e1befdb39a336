namespace Varnel.Ostrel;

using System.Globalization;

/// <summary>Tells how much there is to download.</summary>
[Screen(SubLayerType.AssetDownload, LayerType.Front, LayerStyle.Sheet)]
public sealed class AssetDownloadConfirmLayer : ConfirmBottomLayer
{
    [FromTemplate] Label sizeText = null!;

    /// <summary>Advice for a download.</summary>
    [FromTemplate] Label note = null!;

    /// <param name="size">In megabytes.</param>
    public void Show(double size, bool enable)
    {
        sizeText.Text = enable ? $"ダウンロードサイズ　約{size.ToString(CultureInfo.InvariantCulture)}MB" : "ダウンロード済みです";
        if (!enable) note.Text = "ゲームのデータはすべてそろっています。";
        OkButton.Interactable = enable;
    }
}
