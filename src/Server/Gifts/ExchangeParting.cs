namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Open exchanges end with the friendship. That doesn't count as a withdrawal.</summary>
sealed class ExchangeParting : IPartingListener
{
    public void Parting(Call call, long friend)
    {
        foreach (var exchange in Exchanges.OpenWith(call, friend))
            Exchanges.BreakOff(call, call.Edit(exchange), GiftboxExchangeStatus.CancelledBySelf);
    }
}
