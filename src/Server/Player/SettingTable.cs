namespace Varnel.Ostrel.Server.Player;

using Google.Protobuf;
using Varnel.Ostrel.Server.World;

/// <summary>What clients know of the rules.</summary>
sealed class SettingTable : IMasterSource
{
    public IMessage Make(Rules rules, Calendar calendar) => rules.Settings;
}
