namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>What neighbours have written to a player with their gifts: townsfolk share their voices, but don't repeat each other.</summary>
sealed class GiftWords : Document
{
    /// <summary>Each once, the latest last.</summary>
    public List<string> Heard { get; set; } = [];

    public static string WithGift(Call call, long player, Voice voice)
    {
        var heard = call.Get<GiftWords>(player).Heard;
        var season = voice.Seasons.Where(season => season.Months.Contains(call.Today.Month)).SelectMany(season => season.Gifts);
        return Say(call, player, season.Except(heard).ToList() is { Count: > 0 } unheard ? unheard : voice.Gifts);
    }

    public static string Say(Call call, long player, IReadOnlyList<string> lines) =>
        call.Random.PickInTurn(lines, call.Edit<GiftWords>(player).Heard);
}
