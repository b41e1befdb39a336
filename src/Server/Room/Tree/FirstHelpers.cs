namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Server.World;

/// <summary>Soon after a player has arrived, neighbours begin to water their tree.</summary>
sealed class FirstHelpers : IFirstArrival
{
    public void Arrive(Call call) => call.Later(call.Now + call.Rules.Of<TreeRules>().FirstHelperSeconds * Time.Second, new DailyHelpers());
}
