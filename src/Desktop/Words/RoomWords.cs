namespace Desktop;

using Varnel.Ostrel.Room;
using Varnel.Ostrel.Server.Room;

/// <summary>Words about what stands in the own room.</summary>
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

    /// <summary>Fails unless the room that the server keeps holds each item, and none of those with a minus.</summary>
    [Word("furnished")]
    static void Furnished(Drive drive, string itemIds) => drive.AsPlayer(call =>
    {
        var saved = call.Get<RoomLayout>(call.Me).Items.ConvertAll(item => item.ItemId);
        if (itemIds.Split(' ').Any(id => saved.Contains(id.TrimStart('-')) == id.StartsWith('-')))
            throw new InvalidOperationException($"The saved room holds {string.Join(' ', saved)}");
    });
}
