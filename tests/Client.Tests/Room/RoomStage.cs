/*
 * Holds what room tests share: a phone with assets, a cell map, a camera and a layouter over an
 * empty root node. Furnish fills the room, Populate adds avatars and their controller, and Create
 * builds extra nodes from XML texts. Log messages and exceptions from the loop are gathered in
 * Errors for the tests to check. Dispose has to run, because the stage hooks static events and
 * sets the server time.
 */
namespace Client.Tests.Room;

using System.Text;
using Client.Tests.Assets;
using Client.Tests.Avatar;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>The starter room from the built content, without a scene around it.</summary>
sealed class RoomStage : IDisposable
{
    public const string Rug = "1043-1-014-P", Pet = "1043-1-015-P", Frame = "1043-1-017-P", OtherBed = "1044-1-007-P";

    readonly Wardrobe wardrobe = new();
    /// <summary>
    /// Filled by two sources, written log entries and failures in the loop, and exposed live
    /// through Errors.
    /// </summary>
    readonly List<string> errors = [];

    public RoomStage()
    {
        TimeUtility.UpdateServerTime(1_800_000_000_000);
        AvorinRenderSetting.SetParameter(PotLayouter.LayerName, minOrder: 30, static _ => ItemType.None);
        Map = new(Phone.Await(Bundle.Builtin.LoadAsync<Configuration>("config/Configuration"))!.CellSettings);
        Camera = new Node("camera").Add<Camera>();
        // Must be set before the layouter is built, which takes the size as an argument.
        Camera.Size = 13;
        Layouter = new(Camera.Size, layoutMode: false, Root, Camera.Node, Phone.Assets);
        Log.Written += errors.Add;
        Loop.Failed += Note;
    }

    public AssetPhone Phone => wardrobe.Phone;
    public Node Root { get; } = new("room");
    public Camera Camera { get; }
    public CellMap Map { get; }
    public PotLayouter Layouter { get; }
    public IReadOnlyList<string> Errors => errors;

    /// <summary>The starter items, with others added or in their place.</summary>
    public static PotEquipItem[] Layout(params (ItemType Slot, string Id)[] changes) =>
        [.. changes.Select(change => RoomSlots.EquipItem(change.Slot, change.Id))
            .Concat(RoomSlots.StarterItems).DistinctBy(item => item.Position)];

    public void Furnish(params (ItemType Slot, string Id)[] changes)
    {
        // Creating only builds the items; they are shown by the call that follows.
        Phone.Await(Layouter.CreateAsync(Layout(changes)));
        Layouter.DisplayAllItems(skipStart: false);
    }

    /// <summary>A controller with two avatars in front of the tree, which runs in every frame.</summary>
    public PotController Populate(bool withPet = false)
    {
        var controller = new PotController(Map, userCareModel: null, userNoticeModel: null);
        // Subscribed before anybody is created, so that positions published during creation reach
        // the map too.
        controller.UpdatePositionSubject.Subscribe(Map.SetCellObject);
        if (withPet)
            Phone.Await(controller.CreateObjectAsync(Root, Layout((ItemType.SelfMotion, Pet)), Phone.Assets.PotItem, sound: null));
        string[] looks = ["cherry", "acorn"];
        Phone.Await(controller.CreateAvorinsAsync(Root, [.. looks.Select((look, i) =>
            new PotAvorin.CreateParametor(look, wardrobe.Look(look), PotDefine.MyPotPosition[i], PotDefine.MyPotDirection[i]))]));
        // Tied to the root node, so the updates end with the room.
        Observable.EveryUpdate().Subscribe(_ => controller.Update()).AddTo(Root);
        return controller;
    }

    /// <summary>Puts a copy of one of the given templates into the room.</summary>
    public Node Create(string template, params (string Name, string Text)[] files)
    {
        // The files go into one bundle in memory, where they can refer to each other by name
        // without the extension. One of them must be called like the template, which is loaded by
        // that name.
        var writer = new BundleWriter(template);
        foreach (var (name, text) in files) writer.Add(name + ".xml", Encoding.UTF8.GetBytes(text));
        var bundle = Phone.Await(Bundle.LoadAsync(new MemoryStream(writer.ToArray())))!;
        return Phone.Await(bundle.LoadAsync<Node>(template))!.Clone(Root);
    }

    public void Dispose()
    {
        // Unhooked first, so that the teardown adds no errors; the wardrobe goes after the
        // layouter because it owns the phone.
        Log.Written -= errors.Add;
        Loop.Failed -= Note;
        Layouter.Dispose();
        wardrobe.Dispose();
        TimeUtility.Reset();
    }

    void Note(Exception failure) => errors.Add(failure.ToString());
}
