/*
 * Starts the daily chain, since each SocialDay plans only the next one. For a crowd it also fills
 * the lists of yells, requests and visits at once.
 */
namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Begins a new player's social days. In a crowd every list starts with more than a page.</summary>
sealed class SocialStart : IFirstArrival
{
    const int RowsInCrowd = 60;

    public void Arrive(Call call)
    {
        call.Later(call.Now + Time.Hour, new SocialDay());
        if (call.Options.Population != Population.Crowd) return;

        foreach (var friend in FriendLists.With(call, FriendStatus.Friend).Take(RowsInCrowd)) Yells.Send(call.As(friend), call.Me);
        var strangers =
            Neighbours.Pick(call, RowsInCrowd, one => one.Character.Temper != Temper.Shy && !Friendships.IsFriend(call, one.Owner));
        // Set from the player's side, so the strangers appear as requests that the player can
        // accept.
        foreach (var stranger in strangers) Friendships.Set(call, stranger, FriendStatus.Accepting);
        // The index serves as hours: the first stranger came just now, the third two hours ago, so
        // the newest visit leads.
        call.Edit<Footprints>(call.Me).Visits =
            [.. strangers.Select((who, hours) => new Footprints.Footprint(who, call.Now - hours * Time.Hour, TreeActionType.Water))];
    }
}
