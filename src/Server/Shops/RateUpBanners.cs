namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>A home banner that leads to the gachas shows the rate-ups that the player has in any of them.</summary>
sealed class RateUpBanners : IReplyFiller<ActiveMenuListReply>
{
    const string GachaLink = "jump/Shop";

    public void Fill(Call call, long player, ActiveMenuListReply reply)
    {
        var themes = call.Calendar.Running<GachaTheme>().Select(run => GachaThemes.RateUps(call, run.Entry, run.Period)).ToList();
        foreach (var banner in reply.ActiveMenuList.Where(banner => banner.ButtonSchemeParam == GachaLink))
        {
            banner.AllRatioChangeTerm = Longest(themes.Select(theme => theme.All));
            banner.IndividualRatioChangeTerm = Longest(themes.Select(theme => theme.Own));
        }

        Term? Longest(IEnumerable<Term?> terms) => terms.Where(term => GachaThemes.Holds(call, term)).MaxBy(term => term!.EndTime);
    }
}
