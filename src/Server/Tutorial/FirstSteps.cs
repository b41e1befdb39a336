namespace Varnel.Ostrel.Server.Tutorial;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Sets the scene for the first guidance, so that all happens as its narration says.</summary>
public static class FirstSteps
{
    /// <summary>How many waterings the own tree lacks before each guided one.</summary>
    static readonly Dictionary<TutorialFlag, int> Thirst = new()
    {
        [TutorialFlag.FirstTutorialWater] = 3,
        [TutorialFlag.FirstTutorialWater2] = 1,
    };

    /// <summary>Tops the bag up with all that can be chosen, the three trees too: twice where both avatars may choose it.</summary>
    public static void GiveChoices(Call call, long player)
    {
        var rules = call.Rules.Of<CreationRules>();
        var furniture = new RoomLayout { Items = [.. rules.Rooms.SelectMany(name => call.Content.Room(name).EquipItems)] };
        var missing = Worn(rules.First).Concat(Worn(rules.Second)).Concat(Equipment.GoodsOf(call, outfits: [], furniture))
            .CountBy(goods => goods.ItemId)
            .Select(needed => new Reward { ItemId = needed.Key, Qty = needed.Value - call.Get<OwnedItem>(player, needed.Key).Stock });
        call.Give(player, [.. missing.Where(goods => goods.Qty > 0)], Source.Start);

        List<Reward> Worn(IEnumerable<CreationRules.Preset> presets) =>
            Equipment.GoodsOf(call, presets.Select(preset => call.Content.Look(preset.Look)), new());
    }

    /// <summary>Makes the own tree ready for a guided watering that is still ahead.</summary>
    public static void PrepareTree(Call call, TutorialFlag watering)
    {
        if (!IsAhead(call, watering)) return;

        var tree = call.Edit<TreeState>(call.Me);
        tree.Water = Math.Max(0, call.Rules.Of<TreeRules>().Waterings - Thirst[watering]);
        tree.FruitUntil = 0;
        tree.Waterers.Remove(call.Me);
    }

    /// <summary>Asked again, as after a lost reply, it succeeds and gives nothing.</summary>
    public static TreeActionReply Water(Call call, long owner, TutorialFlag flag)
    {
        var isVisit = flag == TutorialFlag.FirstTutorialWaterOthers;
        var fits = owner == call.Me ? Thirst.ContainsKey(flag) : isVisit;
        if (!fits) throw new Refusal("この操作はできません。");
        if (!IsAhead(call, flag)) return new TreeActionReply { TreeInfo = Trees.Describe(call, owner) };

        if (!isVisit) PrepareTree(call, flag);
        var reply = Trees.Water(call, owner, ActionFrom.Tutorial, findsVozi: isVisit);
        call.Edit<TutorialState>(call.Me).Done.Add(flag);
        call.Raise(call.Me, Signal.Tutorial);
        return reply;
    }

    static bool IsAhead(Call call, TutorialFlag step) =>
        call.Get<TutorialState>(call.Me).Done is var done && !done.Contains(step) && !done.Contains(TutorialFlag.FirstTutorialCare);
}
