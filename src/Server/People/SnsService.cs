/*
 * Reports and ends the acting player's link to the social network, both from the SnsLink stored
 * under their number. GetSNSStatus only reads it, while Disconnect edits it.
 */
namespace Varnel.Ostrel.Server.People;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The player's link to the social network.</summary>
public sealed class SnsService(World world) : SNS.SNSBase
{
    // TODO(Invites): SNSLink and Follow, and the status' rewards and pictures
    public override Task<SNSStatus> GetSNSStatus(SNSStatusRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var link = call.Get<SnsLink>(call.Me);
        return new SNSStatus { TwitterLinked = link.Linked, TwitterFollow = link.Follows };
    });

    public override Task<Empty> Disconnect(SNSLinkRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        // Other network types are refused before the link is opened for editing, so it stays as it
        // was.
        if (request.SnsType != SNSType.Twitter) throw new Refusal("この連携は解除できません。");

        var link = call.Edit<SnsLink>(call.Me);
        link.Linked = link.Follows = false;
        return new Empty();
    });
}
