namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;
using static MainCategory;
using static Varnel.Ostrel.Outfit.DetailCategory;
using ClosetList = (MainCategory Main, Outfit.DetailCategory Detail);

// The way from list to list. As with a flick to the left, a direction of -1 leads to a later one.
public sealed partial class DressupSceneModel
{
    /// <summary>Each tab with its lists, from left to right.</summary>
    static readonly (MainCategory Main, DetailCategory[] Details)[] Tabs =
    [
        (WEARING, [DetailCategory.None]),
        (ALL, [DetailCategory.None]),
        (THEME, [DetailCategory.None]),
        (FAVORITES, [DetailCategory.None]),
        (CLOTHES, [Onepiece, Tops, Bottoms, Shoes, Outer, Inner]),
        (HAIR, [Hair, FrontHair, BackHair, AccessoryHair]),
        (ACCESSORY, [DetailCategory.None, AccessoryHead, AccessoryFace, AccessoryRight, AccessoryLeft, AccessoryBody, AccessoryBack]),
        (FACE, [Eye, Mouth, Cheek, EyeBrow, Nose, Face]),
        (MAKEUP, [AccessorySkin, AccessoryEyemask]),
        (BODYSCALE, [DetailCategory.None]),
        (PERFUME, [Perfume]),
        (COORDBOOK, [CoordAll, CoordGroupA, CoordGroupB, CoordGroupC, CoordGroupD, CoordGroupE]),
    ];

    static readonly List<ClosetList> Lists = [.. Tabs.SelectMany(tab => tab.Details, (tab, detail) => (tab.Main, detail))];

    readonly Dictionary<ClosetList, float> scrollPositions = [];

    /// <summary>The lists of one tab in their order; None alone for a tab that is one list.</summary>
    public static IReadOnlyList<DetailCategory> GetDetailCategories(MainCategory tab) =>
        Array.Find(Tabs, each => each.Main == tab).Details ?? [];

    /// <summary>The list that a flick leads to. After the last comes the first.</summary>
    public ClosetList GetNextCategory(MainCategory mainCategory, DetailCategory currentType, int direction)
    {
        var at = Lists.IndexOf((mainCategory, currentType));
        return at < 0 ? default : Lists[(at + (direction < 0 ? 1 : Lists.Count - 1)) % Lists.Count];
    }

    public int MainCategoryChangeDireciton(MainCategory old, MainCategory current) => Math.Sign(old - current);

    public int DetailCategoryChangeDirection(
        MainCategory oldCategory, MainCategory currentCategory, DetailCategory oldDetailCategory, DetailCategory currentDetailCategory) =>
        Math.Sign(DetailOrder((oldCategory, oldDetailCategory)) - DetailOrder((currentCategory, currentDetailCategory)));

    public float GetScrollPositionY(ClosetList category) => scrollPositions.GetValueOrDefault(category);

    /// <summary>The lists of worn items and of perfumes always start at their top, and the height has none.</summary>
    public void SaveScrollPositionY(ClosetList category, float positionY)
    {
        if (Lists.Contains(category) && category.Main is not (WEARING or BODYSCALE or PERFUME)) scrollPositions[category] = positionY;
    }

    public void ResetScrollPositionY() => scrollPositions.Clear();

    /// <summary>A tab that is one list comes before all that have several.</summary>
    static int DetailOrder(ClosetList list) => GetDetailCategories(list.Main).Count > 1 ? Lists.IndexOf(list) : -1;
}
