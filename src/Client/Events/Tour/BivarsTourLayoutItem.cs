/*
 * Draws one page of the map from the levels that the page source gives for its index. Initialize
 * stores that source, the tap handler and the avatars' picture, and has to come before UpdateData,
 * which uses all three. UpdateData sets the background, lets UpdateRawImage choose decorations and
 * path pieces, and hands each level to its cell. The first entry speaks for the whole page: its
 * flags and goal decide what is shown around the levels.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>A page of the map: four levels, the path between them and three decorations.</summary>
public sealed class BivarsTourLayoutItem : Component, IListItem
{
    /// <summary>
    /// The second address is the rare picture, and two ordinary pages come before each rare one.
    /// </summary>
    const int RareDecoObjUrlIndex = 1, RareDecoObjAppearAfterNormalNum = 2;

    /// <summary>The lowest first.</summary>
    [FromTemplate] BivarsTourLayoutItemCell[] itemCells = [];
    [FromTemplate] Node parent = null!, bottomBgCover = null!, bottomLine = null!, topLine = null!;
    [FromTemplate] Q7RawImage background = null!, foreground = null!, decoObject1 = null!, decoObject2 = null!, decoObject3 = null!;
    [FromTemplate] Q7RawImage line1 = null!, line2 = null!, line3 = null!, line4 = null!, line4b = null!;

    Func<int, RewardLayoutData[]> getData = null!;
    Action<RewardTap> onSelect = null!;
    RenderTarget avatars = null!;
    /// <summary>
    /// The index drawn last. Sibling pages read it to find their own place in the drawing order.
    /// </summary>
    int page;

    /// <summary>Every third page has the rare one; the others take turns. A list too short for that gives what it has.</summary>
    public static string DecorationOf(int pageIndex, IReadOnlyList<string> urls)
    {
        // One address serves all pages and none gives an empty string. From here on there are at
        // least two, so the modulo below never divides by zero.
        if (urls.Count <= RareDecoObjUrlIndex) return urls is [var only] ? only : "";
        if ((pageIndex + 1) % (RareDecoObjAppearAfterNormalNum + 1) == 0) return urls[RareDecoObjUrlIndex];

        // Turns run over the list without the rare entry, and the last line steps over it. With
        // three addresses, pages 0 to 5 take entries 0, 2, 1, 2, 0, 1.
        var ordinary = pageIndex % (urls.Count - 1);
        return urls[ordinary < RareDecoObjUrlIndex ? ordinary : ordinary + 1];
    }

    public void Initialize(Func<int, RewardLayoutData[]> getData, Action<RewardTap> onSelect, RenderTarget avatars)
    {
        this.getData = getData;
        this.onSelect = onSelect;
        this.avatars = avatars;
    }

    public bool UpdateData(int index)
    {
        if (getData(index) is not [var first, ..] levels) return false;

        background.SetTextureAsync(first.ImageUrls.BackgroundUrl, setNativeSize: false);
        parent.Active = !first.IsSpacer;
        if (!first.IsSpacer) UpdateRawImage(first.ImageUrls, index, levels);
        foreach (var (place, cell) in itemCells.Index())
        {
            // The top page may hold fewer than four levels, so cells without one are switched off,
            // as all are on a spacer.
            cell.Node.Active = !first.IsSpacer && place < levels.Length;
            if (cell.Node.Active) cell.Setup(levels[place], onSelect, avatars);
        }

        // Avatars and goals reach into the page above, so the lower page lies in front.
        page = index;
        // The place is the number of siblings with a lower index. The field is set first, or this
        // page could count itself by its old index.
        Node.Index = Node.Parent!.Children.Count(sibling => sibling.Get<BivarsTourLayoutItem>() is { } other && other.page < index);
        return true;
    }

    /// <summary>Beyond the goal the path has another look.</summary>
    void UpdateRawImage(BivarsTourBackground urls, int index, RewardLayoutData[] levels)
    {
        var first = levels[0];
        bottomBgCover.Active = first.IsBottomPage;
        if (first.IsBottomPage) foreground.SetTextureAsync(urls.BackgroundUrl, setNativeSize: false);
        bottomLine.Active = !first.IsBottomPage;
        topLine.Active = !first.IsTopPage;
        decoObject1.SetTextureAsync(DecorationOf(index, urls.MapObject1Urls), setNativeSize: true);
        decoObject2.SetTextureAsync(DecorationOf(index, urls.MapObject2Urls), setNativeSize: true);
        decoObject3.SetTextureAsync(DecorationOf(index, urls.MapObject3Urls), setNativeSize: true);
        line1.SetTextureAsync(LeavesGoal(0) ? urls.ExtraLine1Url : urls.Line1Url, setNativeSize: false);
        line2.SetTextureAsync(LeavesGoal(1) ? urls.ExtraLine2Url : urls.Line2Url, setNativeSize: false);
        line3.SetTextureAsync(LeavesGoal(2) ? urls.ExtraLine3Url : urls.Line3Url, setNativeSize: false);
        line4.SetTextureAsync(LeavesGoal(3) ? urls.ExtraLine4Url : urls.Line4Url, setNativeSize: false);
        // Strictly beyond the goal, unlike the others: with the goal at 29 and levels 29 to 32,
        // line1 is already the extra one while line4b is still the normal one.
        line4b.SetTextureAsync(first.Level > first.GoalLevel ? urls.ExtraLine4Url : urls.Line4Url, setNativeSize: false);

        // A place without a level counts as before the goal, so a short page keeps normal lines
        // there.
        bool LeavesGoal(int place) => place < levels.Length && levels[place].Level >= first.GoalLevel;
    }
}
