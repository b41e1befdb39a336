namespace Varnel.Ostrel.Server.Invites;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>An invited neighbour accepts, unless they are shy: then the invitation lies until its time is over.</summary>
public sealed class InviteAnswer : AgendaEntry
{
    public long Inviter { get; set; }

    protected internal override void Run(Call call)
    {
        if (Neighbours.CharacterOf(call, call.Me)!.Temper == Temper.Shy || InviteRun.Find(call) is not { } run) return;

        if (run.Waiting.Any(offer => offer.Owner == Inviter)) run.Respond(Inviter, accepts: true);
    }
}
