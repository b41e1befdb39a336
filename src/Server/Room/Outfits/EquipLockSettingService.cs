/*
 * Reads and changes which accessories a player has locked, all kept in the Info of one EquipLocks
 * document. An update merges three maps into it: one switches whole kinds on or off, the other two
 * add or remove single items for each avatar.
 */
namespace Varnel.Ostrel.Server.Room;

using Google.Protobuf.Collections;
using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EquipLockSetting;
using Varnel.Ostrel.Server.World;
using ItemInfo = Varnel.Ostrel.Proto.EquipLockSetting.ItemInfo;

/// <summary>The accessories that stay on in bath and bed. An update leaves alone what it doesn't mention.</summary>
public sealed class EquipLockSettingService(World world) : EquipLockSetting.EquipLockSettingBase
{
    public override Task<ItemInfo> GetEquipLockOnItemInfo(Empty request, ServerCallContext context) =>
        world.Run(context, call => call.Get<EquipLocks>(call.Me).Info);

    public override Task<Empty> UpdateEquipLockStatus(EquipLockStatusUpdateRequest request, ServerCallContext context) =>
        world.Do(context, call =>
        {
            var locks = call.Edit<EquipLocks>(call.Me).Info;
            // Only kinds that the stored map already has can be switched, so a request can't add
            // keys to it.
            foreach (var (kind, on) in request.ItemTypeLockAllMap.Where(change => locks.ItemTypeLockAllMap.ContainsKey(change.Key)))
            {
                locks.ItemTypeLockAllMap[kind] = on;
            }
            Apply(request.Pelorin1ItemIdLockMap, locks.Pelorin1ItemIdList);
            Apply(request.Pelorin2ItemIdLockMap, locks.Pelorin2ItemIdList);
        });

    static void Apply(MapField<string, bool> changes, RepeatedField<string> locked)
    {
        foreach (var (id, on) in changes)
        {
            // Removing first keeps an id from being listed twice when it is locked again; it moves
            // to the end instead. Unlocking an id that isn't listed changes nothing.
            locked.Remove(id);
            if (on) locked.Add(id);
        }
    }
}
