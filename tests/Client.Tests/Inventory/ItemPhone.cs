/*
 * Gives the item tests a running client with a joined player, together with shortcuts to find, tap
 * and go back. The constructor prepares the item table, joins, loads the master data and builds
 * the app on top, in that order. Tests pass Hear(...) as a callback and read Heard afterwards.
 */
namespace Client.Tests.Inventory;

using Client.Tests.App;
using Client.Tests.Items;
using Client.Tests.Net;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>A signed-in player before the item screens. The shirt can't be given; it and the hat can be recycled.</summary>
sealed class ItemPhone : IDisposable
{
    public const string RateUp = "4-1-9-FN";

    public ItemPhone()
    {
        // ItemTable.All builds a new reply at each read, so the extra item and the changed flags
        // below stay within this phone.
        var items = ItemTable.All;
        items.ItemList.Add(new Varnel.Ostrel.Proto.Master.ClientItemMst
        {
            Id = RateUp,
            Category = ItemCategory.Function,
            Type = ItemType.FunctionRatioChangeItem,
            Name = "確率アップ",
        });
        foreach (var item in items.ItemList)
        {
            item.IsRecycle = item.Id is ItemTable.Hat or ItemTable.Shirt;
            item.IsPresent = item.Id != ItemTable.Shirt;
        }
        Online = new(items);
        Online.Join();
        Online.Await(Online.Master.LoadAllAsync(true));
        Phone.Paints = false;
        App = new(Online);
    }

    public Online Online { get; }
    public OnlineApp App { get; }
    public Headless Phone => Online.Phone;
    public ItemDetailService Detail => App.Service.ItemDetail;
    public ItemGetAnimationService Get => App.Service.ItemGetAnimation;
    public ItemDetailLayer? Popup => App.LayerHandler.Find<ItemDetailLayer>();

    /// <summary>The callbacks that have run, in order.</summary>
    public List<string> Heard { get; } = [];

    public Action Hear(string what) => () => Heard.Add(what);

    /// <summary>
    /// An id that is missing from the table still gives a UserItemData, which is how tests make an
    /// unknown item.
    /// </summary>
    public UserItemData Item(string id, int amount = 1) => new(Online.Master.Item.GetOrDefault(id), amount, isNew: true);

    public bool Shows(string what) => Phone.Find(what) != null;

    public void Tap(string what)
    {
        // Time runs before the tap so that an opening screen can settle, and after it so that the
        // effect can be seen.
        Phone.Run(0.6);
        Phone.Tap(what);
        Phone.Run(0.6);
    }

    public void Back()
    {
        App.LayerHandler.OnBack();
        Phone.Run(0.4);
    }

    public void Dispose()
    {
        // The app is built on Online, so it goes first.
        App.Dispose();
        Online.Dispose();
    }
}
