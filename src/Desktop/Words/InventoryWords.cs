/*
 * Prepares item marks and gifts on the server, and opens the inventory in the modes that other
 * features use. The first group of words edits the player's state through AsPlayer. The inventory
 * word picks a mode by its first argument and passes callbacks that all end in Report, which
 * closes the inventory and shows the result as a toast.
 */
namespace Desktop;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Words for the inventory, its wish list and the item history.</summary>
static class InventoryWords
{
    /// <summary>
    /// Limits the picks for both "several" and "stall".
    /// </summary>
    const int MostPicks = 2;

    /// <summary>The player wishes for these items.</summary>
    [Word("wish", Reloads = true)]
    static void Wish(Drive drive, string itemIds) => drive.AsPlayer(call =>
    {
        foreach (var id in itemIds.Split(' ')) ItemMarks.Add(call.Edit<ItemMarks>(call.Me).Wishes, call.Item(id).Id, call.Now);
    });

    [Word("locked", Reloads = true)]
    static void Locked(Drive drive, string itemIds) => drive.AsPlayer(call =>
    {
        foreach (var id in itemIds.Split(' ')) ItemMarks.Add(call.Edit<ItemMarks>(call.Me).Locks, call.Item(id).Id, call.Now);
    });

    /// <summary>A neighbour has given the player an item, with a message.</summary>
    [Word("gifted", Reloads = true)]
    static void Gifted(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        // Splits only at the first space, so the message keeps its own: "hat1 Happy birthday"
        // gives "hat1" and "Happy birthday". An item without a message is refused.
        if (rest.Split(' ', 2) is not [var itemId, var message]) throw new InvalidOperationException("It takes an item and a message");

        // "with" makes a changed copy, so the shared Source.Gift stays as it is.
        var source = Source.Gift with { Partner = Neighbours.Pick(call, 1)[0], Detail = message };
        call.Give(call.Me, [new Reward { ItemId = itemId, Qty = 1 }], source);
    });

    /// <summary>Opens the inventory as another feature would. What that feature would be told is shown as a toast.</summary>
    [Word("inventory")]
    static void Open(Drive drive, string rest)
    {
        var app = drive.Provider;
        // Not disposed here, since the inventory stays open after the word ends. Report disposes
        // it once a callback comes.
        var inventory = new InventoryHandler(app);
        var words = rest.Split(' ');
        // Empty when only the mode is given. Just "stall" and "neighbour" read these.
        var ids = words[1..];
        switch (words[0])
        {
            case "gift": drive.Finish(inventory.OpenInventorySelectMode(PickOne, new() { Mode = Mode.PRESENT })); break;
            case "fruit": drive.Finish(inventory.OpenInventorySelectMode(PickOne, new() { Mode = Mode.ONLY_FRUIT })); break;
            // The single callback stays null, because this mode reports through
            // OnContinuousSelect.
            case "several":
                drive.Finish(inventory.OpenInventorySelectMode(
                    onSelectedItem: null,
                    new() { MaxSelectItemCount = MostPicks, ExchangeItemType = PeloraNoteExchangeItemType.Give, OnContinuousSelect = PickSeveral }));
                break;
            case "stall":
                drive.Finish(inventory.OpenFleaMarketItemSelectMode(PickSeveral, [], Mode.FLEA_MARKETSELECT, ids, MostPicks));
                break;
            case "sell":
                // The chosen price comes back with the item's ID, and the price limits come from
                // ConditionsAsync.
                drive.Finish(inventory.OpenInventoryFleaMarketDisplayItemMode(
                    new(app.UserModel.OwnItem.AllItems, (price, id) => Report($"{id} for {price}zu"), ConditionsAsync)
                    {
                        Sorting = new(IsSaved: true),
                    }));
                break;
            // NeighbourWith is evaluated first, so the neighbour's items and wishes are on the
            // server before the inventory opens.
            case "neighbour": inventory.OpenInventory(PickOne, new() { Category = MainCategory.WISH, Profile = NeighbourWith(drive, ids) }); break;
            default: throw new InvalidOperationException("It takes gift, fruit, several, sell, or stall or neighbour with items");
        }

        // The recipient is ignored, as only the picked items are reported.
        void PickOne(PresentSettingParams recipient, List<string> picked) => Report(string.Join(' ', picked));

        // A null list is reported as "nothing", while an empty one leaves no word after "picked".
        void PickSeveral(List<SelectItemData>? picked) => Report(string.Join(' ', picked?.Select(item => item.ItemId) ?? ["nothing"]));

        // The inventory and any item detail go first, then the toast tells a waiting script that
        // the pick is through.
        void Report(string result)
        {
            inventory.Dispose();
            app.Service.ItemDetail.Clear();
            app.Service.Header.AddToast($"picked {result}");
        }
    }

    /// <summary>
    /// Gives the same answer for any item, without asking the server: it can be displayed, at a
    /// price from 10 to 1000.
    /// </summary>
    static Task<FleaMarketItemConditionInfo?> ConditionsAsync(string itemId) => Task.FromResult<FleaMarketItemConditionInfo?>(
        new() { ItemDetail = new() { Id = itemId }, CanDisplay = true, MinPrice = 10, MaxPrice = 1000 });

    /// <summary>The neighbour has these items twice, wishes for them, and desires the first.</summary>
    static ProfileInfo NeighbourWith(Drive drive, string[] itemIds)
    {
        // Filled inside the server call below and returned after it, so the method relies on
        // AsPlayer having run the lambda by then.
        var profile = new ProfileInfo();
        drive.AsPlayer(call =>
        {
            var neighbour = Neighbours.Pick(call, 1)[0];
            call.Give(neighbour, itemIds.Select(id => new Reward { ItemId = id, Qty = 2 }), Source.Other);
            // Replaces the neighbour's earlier wishes. With "a b", both are wished for and only a
            // is desired.
            call.Edit<ItemMarks>(neighbour).Wishes = [.. itemIds.Select((id, at) => new ItemInfo { ItemId = id, IsDesired = at == 0 })];
            // Described last, after the gifts and wishes are in place.
            profile.UserInfo = call.Describe(neighbour);
        });
        return profile;
    }
}
