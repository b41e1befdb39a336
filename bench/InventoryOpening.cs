using System.Numerics;
using System.Runtime;
using System.Runtime.InteropServices;
using Desktop;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

namespace Bench;

/// <summary>The frames of an inventory of 20,000 items, in the main thread's processor time, which a busy machine changes little.</summary>
static class InventoryOpening
{
    const int Count = 20_000, ThemeSize = 20, Frames = 40;

    public static int Run() => Drive.Run(["enter", "unlock", "step 2"], afterwards: drive =>
    {
        var app = drive.Provider;
        var phone = drive.Phone;
        var inventory = new InventoryHandler(app);
        Collect(app);
        phone.Paints = true;
        phone.Run(1);

        Console.WriteLine($"{"ms",-24}{"worst",8}{"second",8}{"median",8}{"GC",8}{"methods compiled",18}{"kB",8}");
        foreach (var visit in new[] { "first", "second" })
        {
            Measure(phone, $"{visit} opening", () => inventory.OpenInventory(onRequestPresent: null));
            Measure(phone, "  scrolling", () => Scroll("listLayout"), eachFrame: true);
            Measure(phone, "  theme tab", () => Part("themeTab").Get<Q7Toggle>()!.On = true);
            Measure(phone, "  scrolling", () => Scroll("themeListLayout"), eachFrame: true);
            inventory.CloseInventory();
            phone.Run(1);
        }

        Node Part(string name) => app.LayerHandler.Find<InventoryLayer>()!.Node.Search(name)!;

        void Scroll(string list) => Part(list).Get<ScrollView>()!.Content.Shift += new Vector2(0, 30);
    });

    /// <summary>Gives the client copies of the real items, which share their pictures. The server doesn't learn of them.</summary>
    static void Collect(IApplicationProvider app)
    {
        var real = app.Master.Item.Settings.ToList();
        var models = real.FindAll(item => item.IsPresent && item.AssetItemId == "" && item.SetItemIds.Count == 0
            && item.Category is ItemCategory.Fashion or ItemCategory.Pot && InventoryDefine.ContainsItemType(item.Type, SubCategory.ALL));
        var copies = Enumerable.Range(0, Count).Select(number =>
        {
            var model = models[number % models.Count];
            return new ClientItemMst(model) { Id = $"{5000 + number / ThemeSize}-{number % ThemeSize}-{model.Id}", AssetItemId = model.Id };
        }).ToList();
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
            app.UserModel.OwnItem.Upsert(item.Id, 1 + random.Next(3));
            app.UserModel.OwnItem.GetOrDefault(item.Id)!.UpdateTime += random.Next(100_000);
        }
        GC.Collect();
    }

    static void Measure(Headless phone, string what, Action act, bool eachFrame = false)
    {
        var methods = JitInfo.GetCompiledMethodCount(currentThread: true);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var paused = GC.GetTotalPauseDuration();
        var times = new double[Frames];
        for (var frame = 0; frame < Frames; frame++)
        {
            var begun = ThreadTime();
            if (frame == 0 || eachFrame) act();
            phone.Step();
            times[frame] = ThreadTime() - begun;
        }
        methods = JitInfo.GetCompiledMethodCount(currentThread: true) - methods;
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        paused = GC.GetTotalPauseDuration() - paused;
        Array.Sort(times);
        Console.WriteLine(
            $"{what,-24}{times[^1],8:0}{times[^2],8:0}{times[Frames / 2],8:0.0}{paused.TotalMilliseconds,8:0}{methods,18}{bytes / 1000,8}");
    }

    static double ThreadTime()
    {
        const int ThreadClock = 3;
        var time = new long[2];
        if (clock_gettime(ThreadClock, time) != 0) throw new PlatformNotSupportedException("There is no clock of a thread's time");
        return time[0] * 1e3 + time[1] / 1e6;
    }

    [DllImport("libc")]
    static extern int clock_gettime(int clock, [Out] long[] time);
}
