namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto.Announcement;
using Varnel.Ostrel.Server.World;

/// <summary>News for the players; there are none yet.</summary>
public sealed class AnnouncementService(World world) : Announcement.AnnouncementBase
{
    public override Task<AnnouncementListReply> List(ClientVersionRequest request, ServerCallContext context) =>
        world.Run(context, _ => new AnnouncementListReply());

    public override Task<AnnouncementPopupReply> Popup(ClientVersionRequest request, ServerCallContext context) =>
        world.Run(context, _ => new AnnouncementPopupReply());
}
