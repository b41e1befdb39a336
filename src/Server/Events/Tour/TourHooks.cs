/*
 * Ties the season pass to the shop, to gained items and to experience replies. Each season in the
 * content is a ware, but it has an obstacle unless its run is the current one and the player lacks
 * the pass. Gained points and charms go into the running tour's progress and do nothing between
 * runs.
 */
namespace Varnel.Ostrel.Server.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.World;

/// <summary>Sells the pass, and lets the tour's items take effect: points move the player on, the charm adds to experience.</summary>
sealed class TourHooks : IWareSource, IGoodsKind, IReplyFiller<AddExpInfo>
{
    public static Ware PassOf(Call call, SeasonPass season)
    {
        var name = call.Content.Names<SeasonPass>().Zip(call.Content.All<SeasonPass>()).First(pair => pair.Second.Equals(season)).First;
        var tour = Tour.Current(call) is { } running && running.IsRunOf(season) ? running : null;
        // OnSold looks for the run at the time of the charge, so a payment that arrives after the
        // end still counts for its own run.
        return new Ware($"pass_{name}", season.PassName, season.PassPrice)
        {
            Obstacle = tour is null ? Ware.NotOnSale : tour.HasPass ? "ツアーパスは購入済みです" : null,
            OnSold = charge => Tour.At(call, season, charge.TakenAt)?.AddPass(),
        };
    }

    public IEnumerable<Ware> Wares(Call call) => call.Content.All<SeasonPass>().Select(season => PassOf(call, season));

    public void Gained(Call call, ClientItemMst item, int count)
    {
        if (item.Type == ItemType.EventBivarsTourPoint) Tour.Current(call)?.AddPoints(count);
        else if (item.Type == ItemType.EventBivarsTourExpUp) Tour.Current(call)?.Edit().HasExpUp = true;
    }

    public void Fill(Call call, long player, AddExpInfo reply)
    {
        if (Tour.Current(call) is not { ExpRatio: > 1 } tour) return;

        // Rounded up: a ratio of 1.2 on 101 gives 20.2, so 21. Decimal matters, as the float 1.2
        // lies slightly above 1.2 and would make 21 of an exact 20.
        reply.EventBivarsTourBonusExp = (int)Math.Ceiling(reply.BaseExp * ((decimal)tour.ExpRatio - 1));
        reply.TotalExp += reply.EventBivarsTourBonusExp;
    }
}
