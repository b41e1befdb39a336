/*
 * Compares the checksums that the client sends with the server's tables and returns the differing
 * ones whole.
 */
namespace Varnel.Ostrel.Server.Player;

using Google.Protobuf.WellKnownTypes;
using Grpc.Core;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

/// <summary>Sends the master tables that the client doesn't have yet.</summary>
public sealed class MasterBundleService(World world) : MasterBundle.MasterBundleBase
{
    public override Task<MasterReply> GetMaster(MasterRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        // Name and checksum must both match, so a changed table is sent again, and an empty list
        // brings every table.
        var known = request.ChecksumList.Select(table => (table.Name, table.Checksum)).ToHashSet();
        return new MasterReply
        {
            List = { world.Master.Tables.Where(table => !known.Contains((table.Name, table.Checksum))).Select(Pack) },
        };
    });

    /// <summary>
    /// The data is serialized already, so the Any is put together by hand.
    /// </summary>
    static MasterData Pack(MasterTable table) => new()
    {
        Name = table.Name,
        Checksum = table.Checksum,
        Data = new Any { TypeUrl = $"type.googleapis.com/master.{table.Name}", Value = table.Data },
    };
}
