/*
 * Fills the card for one item, plays its timeline and reports the end through onEnd. Setup decides
 * beforehand whether a count part follows; OnNotify receives the marker names and either jumps to
 * that part or ends the play.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>
/// One play of a received item's timeline. Its single part ends at the marker "single_end"; for several copies it goes on at the span
/// "double_start" of the track "StateControl", up to the marker "double_end".
/// </summary>
public sealed class ItemGetLayerChild : Component
{
    [FromTemplate] Timeline director = null!;
    [FromTemplate] ItemCard card = null!;

    /// <summary>Stamped on the picture by the count part.</summary>
    [FromTemplate] Label countStamp = null!;

    [FromTemplate] Label headline = null!;
    [FromTemplate] string prizeHeadline = "";
    [FromTemplate] Node? letterObject;
    [FromTemplate] Node eventTicketLotteryObject = null!;

    bool hasCountPart;
    Action? onCloseLoop;

    public void Setup(UserItemData item, ItemGetStyle style, Action onEnd)
    {
        var master = item.Master!;
        var showCount = style.HasFlag(ItemGetStyle.ShowCount);
        var count = master.ToDetailCountString(item.Amount, includeName: false);
        // The first matching arm wins, so the shop invitation has to stand before the general
        // Function arm, and PeloraTreeTicket falls through to the last one. Where the count text
        // serves as the name, the count label stays empty.
        var (name, countText, canBeNew) = (master.Category, master.Type) switch
        {
            (ItemCategory.CurrencyVozi or ItemCategory.EventTicket, _) or (_, ItemType.EventBivarsTourPoint) => (count, "", false),
            (ItemCategory.GachaTicket, _)
                or (ItemCategory.Function, ItemType.ExclusiveTicket or ItemType.BreachTicket) => (master.Name, count, false),
            (ItemCategory.Function, ItemType.FunctionShopInvitation) => (master.Name, "", false),
            (ItemCategory.Function, not ItemType.PeloraTreeTicket) => (count, "", false),
            _ => (master.Name, showCount ? count : "", true),
        };
        card.Show(master, name, countText, isNew: canBeNew && item.IsNew);
        countStamp.Text = $"x{item.Amount}";
        if (style.HasFlag(ItemGetStyle.Prize)) headline.Text = prizeHeadline;
        letterObject?.Active = style.HasFlag(ItemGetStyle.Letter);
        eventTicketLotteryObject.Active = style.HasFlag(ItemGetStyle.Star);

        // Three copies of a Fashion item in Letter style get the count part. In Gift style their
        // count already stands beside the name, so they end at "single_end", as a single copy
        // does.
        hasCountPart = item.Amount >= 2 && !showCount && master.Category is ItemCategory.Fashion or ItemCategory.Pot;
        onCloseLoop = onEnd;
        director.Node.Get<NotifyMakerReceiver>()!.SetDelegate(OnNotify);
        director.Play();
    }

    void OnNotify(string marker)
    {
        if (marker == "single_end" && hasCountPart)
        {
            director.Time = director.Find("StateControl")!.Spans.Last(span => span.Name == "double_start").Start;
        }
        else if (marker is "single_end" or "double_end")
        {
            // Emptied before the call, so onEnd runs only once even if the timeline runs on from
            // "single_end" to "double_end".
            var end = onCloseLoop;
            onCloseLoop = null;
            end?.Invoke();
        }
    }
}
