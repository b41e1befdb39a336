namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The tree in a player's room.</summary>
public sealed class TreeState : Document
{
    /// <summary>Waterings towards the next fruit.</summary>
    public int Water { get; set; }

    /// <summary>Who has watered on <see cref="WateredOn"/>.</summary>
    public List<long> Waterers { get; set; } = [];
    public DateOnly WateredOn { get; set; }

    public long FruitUntil { get; set; }

    /// <summary>Who has had their share of the present fruit.</summary>
    public List<long> Harvesters { get; set; } = [];

    /// <summary>What others have done since the owner last collected, oldest first.</summary>
    public List<Sparkle> Sparkles { get; set; } = [];

    public bool ShowsFruitTo(Call call) => call.Now < EndOfFruit(call) && !Harvesters.Contains(call.Me);

    /// <summary>
    /// Fruit that ripened at a date from before the clock was set back still waits for its owner, and is then over for all. Nobody else
    /// could water until that date.
    /// </summary>
    public long EndOfFruit(Call call)
    {
        var span = call.Rules.Of<TreeRules>().FruitHours * Time.Hour;
        return Harvesters.Contains(Owner) ? call.EndOf(FruitUntil - span, span) : Math.Min(FruitUntil, call.Now + span);
    }

    public bool WasWateredBy(long player, DateOnly day) => WateredOn == day && Waterers.Contains(player);

    public sealed record Sparkle(long Helper, TreeActionType Action);
}
