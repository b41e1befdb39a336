namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Server.World;

/// <summary>What a player has done in one run of a theme.</summary>
public sealed class GachaProgress : Document
{
    /// <summary>Draws by gacha.</summary>
    public Dictionary<int, int> Turns { get; set; } = [];

    /// <summary>The gachas whose discount on the first draw is used up.</summary>
    public HashSet<int> Paid { get; set; } = [];

    /// <summary>Those whose discount on the first seven draws is.</summary>
    public HashSet<int> PaidSeven { get; set; } = [];

    /// <summary>The draws made while the presents ran.</summary>
    public int PresentTurns { get; set; }

    public static string Key(int themeId, Period period) => $"{themeId}/{period.Round}";
}
