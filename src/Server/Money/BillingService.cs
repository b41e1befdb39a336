namespace Varnel.Ostrel.Server.Money;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Server.World;

/// <summary>The player's money and what it is sold as.</summary>
public sealed class BillingService(World world) : Billing.BillingBase
{
    public override Task<UserAllCoinInfo> GetUserBillingAmount(CoinSelectRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var wallet = call.Get<Wallet>(call.Me);
            return new UserAllCoinInfo
            {
                VoziAmount = new CoinAmount { PaidAmount = wallet.PaidVozi, FreeAmount = wallet.FreeVozi },
                ZoridoAmount = new CoinAmount { FreeAmount = wallet.Zorido },
            };
        });

    public override Task<VoziShopInfo> Get(ClientVersion request, ServerCallContext context) => world.Run(context, VoziShopList.Describe);

    /// <summary>Comes at each login before wallet and items are loaded, so these include what is credited here.</summary>
    public override Task<ProductIdList> GetProductIDList(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        Charges.RedeemAbandoned(call);
        var ids = Ware.All(call).ToLookup(ware => ware.PassDays > 0, ware => ware.Id);
        return new ProductIdList { ProductIdList_ = { ids[false] }, SubscriptionProductIdList = { ids[true] } };
    });
}
