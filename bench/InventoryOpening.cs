/*
 * Measures opening, scrolling and switching tabs in the inventory. Run first lets Collect enlarge
 * the client's master tables and the player's belongings, then visits the inventory twice, so that
 * the second visit shows what remains slow once the first has loaded and compiled things. Each
 * step is one call of FrameTimes.Print, and the steps build on each other: the layer must be open
 * before Part can find its nodes.
 */
using System.Numerics;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

namespace Bench;

/// <summary>The frames of an inventory of 20,000 items.</summary>
static class InventoryOpening
{
    const int Count = 20_000, ThemeSize = 20;

    public static int Run() => Playing.After(["enter", "unlock", "step 2"], drive =>
    {
        var app = drive.Provider;
        var phone = drive.Phone;
        var inventory = new InventoryHandler(app);
        Collect(app);
        phone.Run(1);

        FrameTimes.PrintHeading();
        foreach (var visit in new[] { "first", "second" })
        {
            // Without eachFrame the action runs in the first frame alone; the frames after it show
            // how the opening settles.
            FrameTimes.Print(phone, $"{visit} opening", () => inventory.OpenInventory(onRequestPresent: null, new()));
            FrameTimes.Print(phone, "  scrolling", () => Scroll("listLayout"), eachFrame: true);
            FrameTimes.Print(phone, "  theme tab", () => Part("themeTab").Get<Q7Toggle>()!.On = true);
            FrameTimes.Print(phone, "  scrolling", () => Scroll("themeListLayout"), eachFrame: true);
            inventory.CloseInventory();
            phone.Run(1);
        }

        // Looks the layer up at each call instead of keeping it, as the inventory is closed and
        // opened again between the visits.
        Node Part(string name) => app.LayerHandler.Find<InventoryLayer>()!.Node.Search(name)!;

        // Moves the content by 30 units a frame, 1,200 in the 40 frames of one measurement.
        void Scroll(string list) => Part(list).Get<ScrollView>()!.Content.Shift += new Vector2(0, 30);
    });

    /// <summary>Gives the client copies of the real items, which share their pictures. The server doesn't learn of them.</summary>
    static void Collect(IApplicationProvider app)
    {
        var real = app.Master.Item.Settings.ToList();
        // The pattern binds tighter than &&, so the type check holds for Fashion and Pot alike.
        // Items with an AssetItemId are left out because the copies use that field to point to
        // their model.
        var models = real.FindAll(item => item.IsPresent && item.AssetItemId == "" && item.SetItemIds.Count == 0
            && item.Category is ItemCategory.Fashion or ItemCategory.Pot && InventoryDefine.ContainsItemType(item.Type, SubCategory.ALL));
        // The models are used in turn until there are 20,000 copies. Number 25 becomes "5001-5-"
        // and its model's id: theme 25 / 20 = 1, place 25 % 20 = 5.
        var copies = Enumerable.Range(0, Count).Select(number =>
        {
            var model = models[number % models.Count];
            return new ClientItemMst(model) { Id = $"{5000 + number / ThemeSize}-{number % ThemeSize}-{model.Id}", AssetItemId = model.Id };
        }).ToList();
        // 1,000 themes of 20 copies, cut from the same list, so that they name the ids just made.
        var themes = copies.Chunk(ThemeSize).Select((items, number) => new ItemTheme
        {
            Name = $"テーマ {number}",
            StartAt = 1 + number,
            StoreList = { new StoreInfo { Id = $"s{number}" } },
            ItemIdList = { items.Select(item => item.Id) },
        });
        ((ItemMasterRepository)app.Master.Item).UpdateMaster(new() { ItemList = { real, copies } }, currentTime: 0);
        ((ItemThemeMasterRepository)app.Master.ItemTheme).UpdateMaster(new() { ThemeList = { themes } }, currentTime: 0);

        var random = new Random(1);
        foreach (var item in copies)
        {
            // Upsert makes the copy the player's own, after which GetOrDefault finds it and its
            // time can be spread for sorting.
            app.UserModel.OwnItem.Upsert(item.Id, 1 + random.Next(3));
            app.UserModel.OwnItem.GetOrDefault(item.Id)!.UpdateTime += random.Next(100_000);
        }
        // Clears away the garbage of this preparation, so that less of it is collected during the
        // measured frames.
        GC.Collect();
    }
}
