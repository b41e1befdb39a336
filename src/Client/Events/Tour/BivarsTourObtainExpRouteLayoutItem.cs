/*
 * Draws one row of the list of ways. Initialize gives it the whole list and the tap handler, and
 * UpdateData then picks the entry at its index and rewrites all parts of the row, so the same row
 * can show another way later.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>One way to earn points, stamped once it has brought all that it can.</summary>
public sealed class BivarsTourObtainExpRouteLayoutItem : Component, IListItem
{
    /// <summary>
    /// A type that is missing here gets an empty title, not an exception.
    /// </summary>
    static readonly Dictionary<BivarsTourObtainExpRouteType, string> Titles = new()
    {
        [BivarsTourObtainExpRouteType.ObtainTypeWatering] = "水やり・収穫",
        [BivarsTourObtainExpRouteType.ObtainTypeDailyQuest] = "まいにちクエスト",
        [BivarsTourObtainExpRouteType.ObtainTypeSpecialQuest] = "スペシャルクエスト",
        [BivarsTourObtainExpRouteType.ObtainTypeEventTicket] = "ぐるぐるチャンス",
        [BivarsTourObtainExpRouteType.ObtainTypeCampEvent] = "わくわくキャンプ",
    };

    [FromTemplate] CommonItem commonItem = null!;
    [FromTemplate] Node getStamp = null!, clearedFrame = null!, notClearedFrame = null!;
    [FromTemplate] Image typeIcon = null!;
    [FromTemplate] Label title = null!, body = null!, remainingTime = null!;
    [FromTemplate] BivarsTourObtainExpRouteTypeSpriteHolder typeSpriteHolder = null!;

    IReadOnlyList<ObtainExpRouteLayoutData> routes = [];
    Action<RewardTap> onSelect = null!;

    public void Initialize(IReadOnlyList<ObtainExpRouteLayoutData> routes, Action<RewardTap> onSelect)
    {
        this.routes = routes;
        this.onSelect = onSelect;
    }

    public bool UpdateData(int index)
    {
        var (info, item) = routes[index];
        // A reward without a master record hides only the icon; the rest of the row is still
        // shown.
        commonItem.Node.Active = item is not null;
        // The item's own count text takes the place of the usual "x" and quantity. Nothing here
        // depends on the pass, so the reward is never locked.
        if (item is not null)
            commonItem.ShowReward(new(item, info.Qty), isLocked: false, onSelect, item.ToSimpleCountString(info.Qty, includeName: false));
        getStamp.Active = clearedFrame.Active = info.IsGet;
        notClearedFrame.Active = !info.IsGet;
        title.Text = Titles.GetValueOrDefault(info.Type, "");
        typeIcon.Sprite = typeSpriteHolder.Get(info.Type);
        // Without a sprite for the type the image is switched off.
        typeIcon.Enabled = typeIcon.Sprite is not null;
        body.Text = info.Body;
        // Worked out when the row is drawn; it doesn't count down by itself.
        remainingTime.Text = TimeExtention.FormatTimeUntilDHM(info.EndDate, hasSpace: true);
        return true;
    }
}
