/*
 * Puts the welcome parcels into a new player's gift box and schedules their first GiftDay for the
 * next day, after which GiftDay schedules itself.
 */
namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Fills a new player's gift box, and begins their friends' giving.</summary>
sealed class WelcomeGifts : IFirstArrival
{
    public void Arrive(Call call)
    {
        foreach (var parcel in call.Rules.Of<GiftRules>().Welcome)
        {
            var sender = parcel.From == "" || call.Options.Population == Population.Nobody ? 0 : Neighbours.Named(call, parcel.From);
            // A gift reads 0 as no deadline, so 0 days must not become call.Now.
            var until = parcel.Days == 0 ? 0 : call.Now + parcel.Days * Time.Day;
            GiftBox.Put(call, call.Me, [parcel.Goods], parcel.Title, parcel.Text, sender, until);
        }
        call.Later(Time.StartOf(call.Today.AddDays(1)), new GiftDay());
    }
}
