namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A prize or a reward, as an event's lists show it.</summary>
public sealed record ItemAmount(ClientItemMst Master, int Amount)
{
    /// <summary>Those without a master record are left out.</summary>
    public static List<ItemAmount> Of(IEnumerable<Reward> rewards, Func<string, ClientItemMst?> findItem) =>
    [
        .. from reward in rewards
           let master = findItem(reward.ItemId)
           where master is not null
           select new ItemAmount(master, reward.Qty),
    ];
}
