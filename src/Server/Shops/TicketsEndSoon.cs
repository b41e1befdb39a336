namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.World;

/// <summary>Reminds a player of tickets that are still unused some hours before their end.</summary>
sealed class TicketsEndSoon : AgendaEntry
{
    /// <summary>Tickets end at the hour at which they were given, when their owner is likely to be awake.</summary>
    public const long Lead = 3 * Time.Hour;

    public string ItemId { get; set; } = "";
    public long End { get; set; }

    protected internal override void Run(Call call)
    {
        // Of tickets that end one shortly after the other, the first reminder speaks for all.
        if (call.Get<OwnedItem>(call.Me, ItemId).Ends.FirstOrDefault() != End || call.Content.Items.GetValueOrDefault(ItemId) is not { } item)
            return;

        var place = item.Type == ItemType.PeloraTreeTicket ? "jump/PeloraTree" : "jump/Shop";
        Pushes.Remind(call, PushType.ExpiringGachaTicket, item.Name, place);
    }
}
