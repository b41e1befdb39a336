/*
 * Draws one tree of the book and reports taps on it. Initialize must come first, as it supplies
 * the lookup; UpdateData then stores an index, fetches the row and sets the parts for a badge that
 * is made, can be made or is still short of fruit. A tap looks the row up again through the stored
 * index.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A cell of the fruit book: the fruit, and its badge or how far off that is.</summary>
public sealed class FruitCollectionLayoutItem : Component, IListItem
{
    const float ShortageBadgeIconSize = 88, CanCreateBadgeIconSize = 115;

    [FromTemplate] Image frameImage = null!;
    [FromTemplate] Color myFrameColor, otherFrameColor;
    [FromTemplate] Label itemNo = null!;
    [FromTemplate] Node newBadge = null!;
    [FromTemplate] Label itemCountText = null!;
    [FromTemplate] Slider progress = null!;
    [FromTemplate] Node shortageObject = null!;
    [FromTemplate] Node canCreateObject = null!;
    [FromTemplate] Node createdObject = null!;
    [FromTemplate] Q7Image fruitThumbnail = null!;
    [FromTemplate] Q7Image badgeThumbnail = null!;
    [FromTemplate] Box badgeIcon = null!;
    [FromTemplate] Node badgeIsCreateObject = null!;

    Func<int, FruitItemData> rowAt = null!;

    public Q7Button Button => Node.Get<Q7Button>()!;
    public int Index { get; private set; }

    public void Initialize(Func<int, FruitItemData> rowAt, Action<TreeMasterItem> onSelect)
    {
        this.rowAt = rowAt;
        // Index is read when the tap comes, not now, so a cell that has moved to another row
        // reports that row's tree.
        Button.Clicked.Subscribe(_ => onSelect(rowAt(Index).Tree)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        Index = index;
        var row = rowAt(index);
        // In another's book this is false however much fruit there is, since the player can't make
        // a badge for them.
        var canCreate = row.IsMyCollection && row.CanCreateBadge;

        frameImage.Color = row.IsMyCollection ? myFrameColor : otherFrameColor;
        itemNo.Text = row.Number;
        fruitThumbnail.ShowSmall(row.Tree.FruitId, ItemCategory.PelorinFruit);
        badgeThumbnail.ShowSmall(row.HasBadge ? row.Tree.BadgeId : null, ItemCategory.Badge);
        badgeIcon.Active = !row.HasBadge;
        badgeIcon.Grow = new(canCreate ? CanCreateBadgeIconSize : ShortageBadgeIconSize);
        itemCountText.Text = $"{row.HavingFruitAmount}/{row.Tree.NeedFruit}";
        // Holding 3 of 5 gives 0.6; 7 of 5 is capped at 1 while the text still reads 7/5. Without
        // the cast, 3 of 5 would divide as whole numbers and give 0.
        progress.Value = Math.Min(1, (float)row.HavingFruitAmount / row.Tree.NeedFruit);

        // Covers what the other two states leave over. Another player with 5 of 5 fruits and no
        // badge therefore shows here as well.
        shortageObject.Active = !row.HasBadge && !canCreate;
        canCreateObject.Active = badgeIsCreateObject.Active = newBadge.Active = canCreate;
        createdObject.Active = row.HasBadge;
        return true;
    }

    public void ShineUi() => badgeThumbnail.Node.Get<Shine>()!.Play();
}
