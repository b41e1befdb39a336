namespace Varnel.Ostrel.Server.Market;

using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Server.World;

/// <summary>Tells beginners from which level on the market is open to them.</summary>
sealed class MarketBanner : IReplyFiller<ActiveMenuListReply>
{
    const string MarketLink = "jump/FleaMarket";

    public void Fill(Call call, long player, ActiveMenuListReply reply)
    {
        if (Stalls.HasLevel(call)) return;

        foreach (var banner in reply.ActiveMenuList.Where(banner => banner.ButtonSchemeParam == MarketLink))
            banner.LevelLabel = $"Lv{Stalls.Terms(call).MinLevel}でオープン";
    }
}
