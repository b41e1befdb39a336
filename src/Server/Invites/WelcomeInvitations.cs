namespace Varnel.Ostrel.Server.Invites;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

/// <summary>A while after a new player has arrived, the town's hosts each send an invitation.</summary>
public sealed class WelcomeInvitations : AgendaEntry, IFirstArrival
{
    public void Arrive(Call call)
    {
        if (call.Options.Population != Population.Nobody && InviteRun.Find(call) is { } run && call.Now < run.LimitOf(call.Me))
            call.Later(call.Now + run.Campaign.HostsAfterMinutes * Time.Minute, new WelcomeInvitations());
    }

    protected internal override void Run(Call call)
    {
        // Its tip would take the place of the first guidance's last words.
        if (!call.Get<TutorialState>(call.Me).Done.Contains(TutorialFlag.FirstTutorialMyPot))
        {
            Arrive(call);
            return;
        }

        foreach (var name in InviteRun.Find(call)?.Campaign.Hosts ?? [])
            if (InviteRun.Of(call.As(Neighbours.Named(call, name))) is var host && host.CanSend(call.Me)) host.Send(call.Me);
    }
}
