namespace Varnel.Ostrel.Server.Invites;

using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.World;

/// <summary>The hub starts a guide as soon as it has this banner, so beginners don't get it.</summary>
sealed class InviteBanner : IReplyFiller<ActiveMenuListReply>
{
    public void Fill(Call call, long player, ActiveMenuListReply reply)
    {
        if (InviteRun.Find(call) is { } run && call.Get<Growth>(player).Level >= run.Campaign.BannerLevel)
            reply.ActiveMenuList.Add(ActiveMenuService.Describe(run.Campaign.Banner, run.Period, call.Now));
    }
}
