namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Takes a player's daily photos on time, so that their badge comes by itself.</summary>
sealed class StoryHour : AgendaEntry, IFirstArrival
{
    protected internal override bool IsHabit => true;

    public void Arrive(Call call) => call.Later(Stories.Hours(call).First(time => time > call.Now), new StoryHour());

    protected internal override void Run(Call call)
    {
        Stories.CatchUp(call);
        Arrive(call);
    }
}
