/*
 * Writes the collected amount, the number of different helpers and the rows below, and fits the
 * popup's height to the list. Setup keeps getData, which UpdateList reads again, so Setup has to
 * run first.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;

/// <summary>Shows the Zorido collected from the own tree, and who has left it there.</summary>
[Screen(SubLayerType.PotZoridoResultPopupLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class PotZoridoResultPopupLayer : AbstractSubLayer
{
    const float RowHeight = 112, MostRowsShown = 4.5f;

    [FromTemplate] Label zoridoCountText = null!;
    [FromTemplate] Label maxZoridoText = null!;
    [FromTemplate] Label helperCountText = null!;
    [FromTemplate] PotZoridoResultListLayout listLayout = null!;

    Func<int, TreeActionInfo?> getData = null!;

    public void Setup(int zoridoCount, bool isMaxZorido, int helperCount, Func<int, TreeActionInfo?> getData, Action<int> onSelect)
    {
        // Stored before ShowCount runs, which reads the field.
        this.getData = getData;
        zoridoCountText.Text = $"{zoridoCount}ziv";
        maxZoridoText.Enabled = isMaxZorido;
        ShowCount(helperCount);
        // Adds what the list lacks in height. With 2 helpers it needs 2 * 112 = 224; with 10 it
        // stops at 4.5 * 112 = 504 and the rest scrolls.
        SelfTransform.Grow += new Vector2(0, Math.Min(helperCount, MostRowsShown) * RowHeight - listLayout.Box.Rect.Height);
        listLayout.Setup(helperCount, getData, onSelect);
    }

    public void UpdateList(int count)
    {
        ShowCount(count);
        listLayout.UpdateSource(count);
    }

    /// <summary>Who has watered and harvested counts once.</summary>
    void ShowCount(int count) =>
        helperCountText.Text = $"{Enumerable.Range(0, count).Select(index => getData(index)?.UserInfo.Mycode).Distinct().Count()}人";
}
