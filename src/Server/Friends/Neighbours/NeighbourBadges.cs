/*
 * Gives a new neighbour a past that fits their level: badges as items, the last of them worn, and
 * a total of likes.
 */
namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Neighbours have collected badges and likes as far as their level goes, and wear their latest badge.</summary>
sealed class NeighbourBadges : INeighbourTrait
{
    const int LevelsForABadge = 8, LikesForALevel = 17;

    public void Give(Call call, Neighbour neighbour)
    {
        var level = neighbour.Character.Level;
        var badges = call.Content.Trees.Select(tree => tree.BadgeId).Where(call.Content.Items.ContainsKey).Distinct().ToList();
        // The neighbour's number shifts where the run of badges starts. Number 3 at level 20 with
        // 5 badges gets 20 / 8 = 2, those at index 3 and 4.
        var owned = Enumerable.Range(neighbour.Number, Math.Min(level / LevelsForABadge, badges.Count))
            .Select(i => badges[i % badges.Count]).ToList();
        call.Give(call.Me, owned.Select(id => new Reward { ItemId = id, Qty = 1 }), Source.Start);
        call.Edit<ProfileState>(call.Me).BadgeId = owned.LastOrDefault("");
        call.Edit<LikeState>(call.Me).Total = level * LikesForALevel;
    }
}
