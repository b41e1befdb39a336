namespace Varnel.Ostrel.Server.Daily;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>What a player wants to be told outside the game, and the quiet hours.</summary>
public sealed class PushSettings : Document
{
    public PushSettingInfo Info { get; set; } = Default();

    /// <summary>Whether the player wants to hear of this at this time of their day.</summary>
    public bool Allows(PushType type, TimeSpan time) => IsOn(type) && !(IsOn(PushType.BlockTime) && IsQuiet(time));

    bool IsOn(PushType type) => Info.PushTypeMap.GetValueOrDefault(type.WireName());

    /// <summary>The quiet hours may run across midnight. Their end no longer belongs to them.</summary>
    bool IsQuiet(TimeSpan time)
    {
        TimeSpan start = new(Info.BlockStartAtHr, Info.BlockStartAtMin, 0), end = new(Info.BlockEndAtHr, Info.BlockEndAtMin, 0);
        return start <= end ? start <= time && time < end : start <= time || time < end;
    }

    static PushSettingInfo Default()
    {
        var info = new PushSettingInfo { BlockStartAtHr = 22, BlockEndAtHr = 7 };
        foreach (var type in Enum.GetValues<PushType>()) info.PushTypeMap[type.WireName()] = type != PushType.BlockTime;
        return info;
    }
}
