namespace Varnel.Ostrel.Server.Daily;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>What a player wants to be told outside the game, and the quiet hours.</summary>
public sealed class PushSettings : Document
{
    public PushSettingInfo Info { get; set; } = Default();

    static PushSettingInfo Default()
    {
        var info = new PushSettingInfo { BlockStartAtHr = 22, BlockEndAtHr = 7 };
        foreach (var type in Enum.GetValues<PushType>()) info.PushTypeMap[type.WireName()] = type != PushType.BlockTime;
        return info;
    }
}
