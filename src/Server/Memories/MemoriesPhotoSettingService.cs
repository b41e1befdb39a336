/*
 * Reads and replaces the acting player's PhotoSettings document, which PhotoSettings.MayShow
 * consults before this player appears in another's photo.
 */
namespace Varnel.Ostrel.Server.Memories;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.MemoriesPhotoSetting;
using Varnel.Ostrel.Server.World;

/// <summary>Keeps the player's photo switches.</summary>
public sealed class MemoriesPhotoSettingService(World world) : MemoriesPhotoSetting.MemoriesPhotoSettingBase
{
    public override Task<MemoriesPhotoSettingInfo> GetMemoriesPhotoSetting(Empty request, ServerCallContext context) =>
        world.Run(context, call => call.Get<PhotoSettings>(call.Me).Info);

    /// <summary>
    /// Replaces the whole message and merges nothing: a switch that the request leaves out counts
    /// as on afterwards.
    /// </summary>
    public override Task<Empty> UpdateMemoriesPhotoSetting(MemoriesPhotoSettingInfo request, ServerCallContext context) =>
        world.Do(context, call => call.Edit<PhotoSettings>(call.Me).Info = request);
}
