namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Server.World;

/// <summary>Takes away the tickets of one kind whose time is over.</summary>
sealed class TicketsEnd : AgendaEntry
{
    public string ItemId { get; set; } = "";

    protected internal override void Run(Call call)
    {
        var over = call.Get<OwnedItem>(call.Me, ItemId).Ends.Count(end => end <= call.Now);
        if (over > 0) call.Take(call.Me, ItemId, over, Source.Expired);
    }
}
