namespace Desktop;

using Varnel.Ostrel.Room;
using Varnel.Ostrel.Server.Room;

/// <summary>Words that change what stands in the own room.</summary>
static class RoomWords
{
    [Word("furnish", Reloads = true)]
    static void Furnish(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var room = call.Edit<RoomLayout>(call.Me);
        foreach (var name in rest.Split(' '))
        {
            room.Items = call.Content.Items.TryGetValue(name, out var item)
                ? [.. room.Items.Prepend(RoomSlots.EquipItem(item.Type, item.Id)).DistinctBy(placed => placed.Position)]
                : [.. call.Content.Room(name).EquipItems];
        }
        Cares.FitRoom(call);
    });
}
