namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.World;

/// <summary>The needs of the acting player's avatars, and what meets them.</summary>
public static class Cares
{
    static readonly Dictionary<CareType, ItemType> slots = new()
    {
        [CareType.CareToilet] = ItemType.Toilet,
        [CareType.CareBath] = ItemType.Bath,
        [CareType.CareSleep] = ItemType.Bed,
    };

    public static InfoReplyV2 Describe(Call call)
    {
        var care = call.Get<CareState>(call.Me);
        return new InfoReplyV2
        {
            CareList = { NeedsOf(call, care) },
            NextCareStep = care.Step,
            NextCareTime = DueAt(call, care),
            CoolingTime = call.Rules.Of<CareRules>().Cooling,
        };
    }

    /// <summary>Whether the item of the room is what the avatars want now.</summary>
    public static bool IsWanted(Call call, string itemId)
    {
        var care = call.Get<CareState>(call.Me);
        if (call.Now < DueAt(call, care)) return false;

        var need = NeedsOf(call, care)[care.Step];
        return slots.TryGetValue(need, out var slot) ? IsIn(call, slot, itemId) : ContactItems(call).Contains(itemId);
    }

    public static bool IsIn(Call call, ItemType slot, string itemId) =>
        itemId != "" && call.Get<RoomLayout>(call.Me).ItemIn(slot) == itemId;

    /// <summary>Goes on to the next need, after the last one with new ones.</summary>
    public static void Advance(Call call)
    {
        var care = call.Edit<CareState>(call.Me);
        care.Needs = [.. NeedsOf(call, care)];
        Postpone(call, call.Rules.Of<CareRules>().Cooling);
        if (++care.Step < care.Needs.Count) return;

        CareType[] kinds = [.. slots.Keys, .. ContactItems(call).Any() ? [CareType.CareFureai] : Array.Empty<CareType>()];

        // The room tells only of a need that differs from the last one.
        do call.Random.Shuffle(kinds);
        while (kinds[0] == care.Needs[^1]);
        care.Needs = [.. kinds.Take(slots.Count)];
        care.Step = 0;
    }

    /// <summary>The avatars are content for a while.</summary>
    public static void Postpone(Call call, long span) => call.Edit<CareState>(call.Me).DueAt = call.Now + span;

    /// <summary>Without an item for contact the avatars want something else.</summary>
    public static void FitRoom(Call call)
    {
        if (!call.Get<CareState>(call.Me).Needs.Contains(CareType.CareFureai) || ContactItems(call).Any()) return;

        var needs = call.Edit<CareState>(call.Me).Needs;
        needs[needs.IndexOf(CareType.CareFureai)] = slots.Keys.Except(needs).First();
    }

    /// <summary>A pass refills the energy once a day.</summary>
    public static bool CanRecoverEnergy(Call call) => Pass.Running(call).Any() && call.Get<CareState>(call.Me).RecoveredOn != call.Today;

    public static IEnumerable<string> ContactItems(Call call) => call.Get<RoomLayout>(call.Me).Items.Select(item => item.ItemId)
        .Where(id => call.Content.Items.GetValueOrDefault(id)?.Attributes.Contains(ItemAttribute.Fureai) == true);

    static long DueAt(Call call, CareState care)
    {
        var cooling = call.Rules.Of<CareRules>().Cooling;
        var due = call.EndOf(care.DueAt - cooling, cooling);
        // What the player has been told holds, also when the clock comes to the old time again.
        if (due < care.DueAt) call.Edit<CareState>(call.Me).DueAt = due;
        return due;
    }

    static IReadOnlyList<CareType> NeedsOf(Call call, CareState care) =>
        care.Needs.Count > 0 ? care.Needs : call.Rules.Of<CareRules>().FirstNeeds;
}
