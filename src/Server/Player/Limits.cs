/*
 * Works out one player's limits afresh at each call: the base values from the rules, plus the
 * stock of those owned items whose type raises a limit.
 */
namespace Varnel.Ostrel.Server.Player;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>How much a player may have of what is limited; items of certain types raise it.</summary>
public static class Limits
{
    public static UserMaxCountInfo Of(Call call, long player)
    {
        // The rules' own object outlives this call, so the additions go to a clone.
        var limits = call.Rules.Limits.Clone();
        foreach (var item in call.All<OwnedItem>(player).Where(item => item.Stock > 0))
        {
            // Each copy counts: a base FriendMax of 50 and a stock of 3 give 53. Items that the
            // content doesn't know yield null and raise nothing.
            switch (call.Content.Items.GetValueOrDefault(item.Id)?.Type)
            {
                case ItemType.FunctionAccessoryMaxUp: limits.AccessoryItemMax += item.Stock; break;
                case ItemType.FunctionHairAccessoryMaxUp: limits.HairAccessoryItemMax += item.Stock; break;
                case ItemType.FunctionMakeMaxUp: limits.MakeupItemMax += item.Stock; break;
                case ItemType.FunctionFriendMaxUp: limits.FriendMax += item.Stock; break;
                case ItemType.FunctionPhotoMaxUp: limits.AlbumPhotoMax += item.Stock; break;
                case ItemType.FunctionWishListMaxUp: limits.WishListMax += item.Stock; break;
                case ItemType.FunctionCloakItemMaxUp: limits.CloakItemMax += item.Stock; break;
            }
        }
        return limits;
    }
}
