namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Server.World;

/// <summary>The banners of the home hub.</summary>
public sealed class ActiveMenuService(World world) : ActiveMenu.ActiveMenuBase
{
    public override Task<ActiveMenuListReply> List(ClientVersionRequest request, ServerCallContext context) =>
        world.Run(context, call => new ActiveMenuListReply { ActiveMenuList = { call.Rules.Banners.Select(banner => Describe(call, banner)) } });

    static ActiveMenuList Describe(Call call, ActiveMenuList banner)
    {
        banner = banner.Clone();
        banner.ThumbUrl = call.Address(banner.ThumbUrl);
        if (banner.ButtonSchemeType == AnnouncementButtonSchemeType.ButtonSchemeTypeUrl) banner.ButtonSchemeParam = call.Address(banner.ButtonSchemeParam);
        return banner;
    }
}
