/*
 * Looks up each banner's link parameter in a table of levels and labels those whose level the
 * player hasn't reached.
 */
namespace Varnel.Ostrel.Server.Daily;

using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Server.Market;
using Varnel.Ostrel.Server.World;

/// <summary>Tells beginners from which level on a banner's destination is open to them.</summary>
sealed class LockedBanners : IReplyFiller<ActiveMenuListReply>
{
    /// <summary>
    /// Holds functions rather than numbers because the levels are read from the rules of each call.
    /// </summary>
    static readonly Dictionary<string, Func<Call, int>> levels = new()
    {
        ["jump/FleaMarket"] = call => Stalls.Terms(call).MinLevel,
        ["jump/Shop/event_ticket_lottery"] = SpecialShopLevel,
        ["jump/Shop/camp_event"] = SpecialShopLevel,
        ["jump/Shop/reproduct_gacha_event"] = SpecialShopLevel,
    };

    public void Fill(Call call, long player, ActiveMenuListReply reply)
    {
        var level = call.Get<Growth>(player).Level;
        // The labels go into the reply's banners, which ActiveMenuService has cloned, so the
        // shared content stays unchanged.
        foreach (var banner in reply.ActiveMenuList)
        {
            // Reaching the level is enough: with a least level of 10, level 9 gets the label and
            // level 10 doesn't.
            if (levels.TryGetValue(banner.ButtonSchemeParam, out var levelOf) && levelOf(call) is var least && level < least)
                banner.LevelLabel = $"Lv{least}でオープン";
        }
    }

    static int SpecialShopLevel(Call call) => call.Rules.Settings.SpecialGachaSetting.UnlockLv;
}
