namespace Varnel.Ostrel.Outfit;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using static UserFashionModel;
using Worn = (Proto.ItemType Type, string Id);

// The equip rules. Default hair and underwear show on the figure where a slot is empty, and never enter the working copy.
public sealed partial class DressupAvorin
{
    const string AccessoryLimitMessage = "アクセサリは{0}個まで装着できます";

    /// <summary>The item that stands for putting nothing on.</summary>
    public static readonly Worn Empty = (ItemType.None, "");

    /// <summary>Why a tap is refused; {0} is the limit.</summary>
    public static readonly IReadOnlyDictionary<ItemType, string> ErrorMessage = new Dictionary<ItemType, string>
    {
        [ItemType.Face] = "輪郭は外せません",
        [ItemType.Eye] = "目は外せません",
        [ItemType.EyeBrow] = "まゆ毛は外せません",
        [ItemType.Nose] = "鼻は外せません",
        [ItemType.Mouth] = "口は外せません",
        [ItemType.Cheek] = "チークは外せません",
        [ItemType.Inner] = "インナーは{0}個まで装着できます",
        [ItemType.Outer] = "アウターは{0}個まで装着できます",
        [ItemType.AccessoryHair] = "エクステは{0}個まで装着できます",
        [ItemType.AccessorySkin] = "メイクは{0}個まで装着できます",
        [ItemType.AccessoryEyemask] = "メイクは{0}個まで装着できます",
    };

    static readonly ItemType[] FaceParts = [ItemType.Face, ItemType.Eye, ItemType.EyeBrow, ItemType.Nose, ItemType.Mouth, ItemType.Cheek];

    /// <summary>The slots that an item empties beside its own.</summary>
    static readonly Dictionary<ItemType, ItemType[]> Displaced = new()
    {
        [ItemType.Tops] = [ItemType.Onepiece],
        [ItemType.Bottoms] = [ItemType.Onepiece],
        [ItemType.Onepiece] = [ItemType.Tops, ItemType.Bottoms],
    };

    /// <summary>The face part that an item is, by how the name of one of its bones begins. The first match counts.</summary>
    static readonly (string Prefix, ItemType Type)[] FacePartBones =
    [
        ("b_EYB", ItemType.EyeBrow), ("b_EYEB", ItemType.EyeBrow), ("b_EYE", ItemType.Eye), ("b_MT", ItemType.Mouth),
        ("b_NS", ItemType.Nose), ("b_CK", ItemType.Cheek), ("b_Frame", ItemType.None), ("b_F", ItemType.Face),
    ];

    Task lastChange = Task.CompletedTask;

    /// <summary>Whether the figure shows the item now, default items included.</summary>
    public bool IsEquip(string id) => Entity.FindItem(id) != null;

    /// <summary>Lets those of these items light up that the figure shows.</summary>
    public void Flash(IEnumerable<string> ids)
    {
        if (Entity.Live() != null) Entity.Emmit([.. ids.Select(Entity.FindItem).OfType<AvorinItem>().Select(item => item.RootObject)]);
    }

    /// <summary>A tap on an item puts it on, or takes it off if it is worn. Returns the reason for a refusal, else "".</summary>
    /// <param name="isShopTrying">In a shop face, hair and clothes stay on at a second tap.</param>
    public async Task<string> UpdateItem(ClientItemMst? master, bool isShopTrying)
    {
        if (master is not { Type: var type, Id: var id }) return "";
        if (RefusalOf(master, isShopTrying) is not "" and var refusal) return refusal;

        ItemType[] emptied = type.IsLayering() ? [] : [type, .. Displaced.GetValueOrDefault(type, [])];
        if (Wearing.IsEquipped(id)) await TapWornAsync(type, id, isShopTrying);
        else await UpdateItem((type, id), [.. emptied.Select(slot => (slot, Wearing.ToId(slot)))]);
        return "";
    }

    /// <summary>Why a tap on the item would change nothing, else "".</summary>
    public string RefusalOf(ClientItemMst master, bool isShopTrying = false)
    {
        var type = master.Type;
        if (Wearing.IsEquipped(master.Id)) return type.IsFaceType() && !isShopTrying ? ErrorMessage[type] : "";

        var isFull = type.IsLayering() && Wearing.GetLayeringCount(type) >= LimitOf(type);
        return isFull ? string.Format(ErrorMessage.GetValueOrDefault(type, AccessoryLimitMessage), LimitOf(type)) : "";
    }

    /// <summary>Takes items off and puts one on, whatever the rules say.</summary>
    public Task UpdateItem(Worn attach, IReadOnlyList<Worn> detach)
    {
        var takenOff = detach.Where(item => item.Id != "").ToList();
        foreach (var (type, id) in takenOff) Wearing.TakeOff(type, id);
        if (attach.Id != "") Wearing.PutOn(attach.Type, attach.Id);

        return InTurnAsync(() =>
        {
            var putOn = MissingDefaults().ToList();
            if (attach.Id != "") putOn.Add(attach);
            return ChangeFigureAsync(putOn, () => takenOff.Select(item => item.Id));
        });
    }

    /// <summary>Changes all but the face. The given object itself becomes the working copy's.</summary>
    public async Task<string> UpdateFashionCoordinate(Wearing update)
    {
        update.Shape = Wearing.Shape;
        update.Eye = Wearing.Eye;
        update.Eyebrow = Wearing.Eyebrow;
        update.Nose = Wearing.Nose;
        update.Mouth = Wearing.Mouth;
        update.Cheek = Wearing.Cheek;
        Coordinate.Wearing = update;

        var face = update.ToFaceItemIds();
        var fashion = AvorinCreator.GetEquipItemIds(Coordinate).Except(face);
        await InTurnAsync(() => ChangeFigureAsync(
            [.. fashion.Select(id => (ItemType.None, id))],
            () => Entity.AttachItemList.Select(item => item.itemId).Where(id => !face.Contains(id)).Reverse()));
        return "";
    }

    /// <summary>Changes face, colours, height and perfume, but not the clothes.</summary>
    public Task<string> UpdateBodyCoordinate(
        Coordinate update, PersonalityConfig? personality, Func<string, ClientItemMst?> getItemMaster) =>
        UpdateFullCoordinate(update, personality, getItemMaster, shouldUpdateFashion: false);

    /// <summary>Applies a whole outfit, as for an undo. A face part that the item master doesn't know stays as it was.</summary>
    public async Task<string> UpdateFullCoordinate(
        Coordinate update, PersonalityConfig? personality, Func<string, ClientItemMst?> getItemMaster, bool shouldUpdateFashion)
    {
        if (Entity.Live() == null) return "not created entity";
        if (Coordinate.Equals(update)) return "";

        var copy = update.Clone();
        var newFaceParts = FaceParts.Select(type => copy.Wearing.ToId(type)).Except(Wearing.ToFaceItemIds()).ToList();
        var clothes = shouldUpdateFashion ? UpdateFashionCoordinate(copy.Wearing) : Task.CompletedTask;
        Coordinate.FaceAdjust = copy.FaceAdjust;
        Coordinate.BodyAdjust = copy.BodyAdjust ?? new();
        Coordinate.Color = copy.Color;
        Coordinate.ExpandColor = copy.ExpandColor;
        await Task.WhenAll([clothes, .. newFaceParts.Select(id => UpdateItem(getItemMaster(id), isShopTrying: false))]);
        if (Entity.Live() == null) return "";

        // Face parts that came back have been numbered anew, which would count as a change after an undo.
        if (Wearing.ToIds().ToHashSet().SetEquals(update.Wearing.ToIds())) Coordinate.Wearing = update.Wearing.Clone();
        ArrangeFigure();
        ShowColorsAndShape();
        UpdatePersonality(personality, play: false);
        return "";
    }

    /// <summary>Shows any item on the figure, in place of the face part of its kind. The working copy stays as it is.</summary>
    public async Task AttachDebug(string id)
    {
        if (id == "" || IsEquip(id) || await AvorinCreator.LoadItemAsync(id, active: true).FirstOrDefaultAsync() is not { } item) return;

        var bones = (item.RootObject.Find($"{AvorinDef.BoneRoot}/{AvorinDef.LeftDown}") ?? item.RootObject).Children;
        var type = FacePartBones
            .FirstOrDefault(part => bones.Any(bone => bone.Name.StartsWith(part.Prefix, StringComparison.Ordinal))).Type;
        DetachDebug(Wearing.ToId(type));
        Entity.AttachItem(item);
        UpdateColorIndex(type);
    }

    public void DetachDebug(string id) => Entity.DetachItem(id);

    async Task TapWornAsync(ItemType type, string id, bool isShopTrying)
    {
        if (isShopTrying && (type.IsFaceType() || type is ItemType.Tops or ItemType.Bottoms or ItemType.Onepiece))
            Flash([id]);
        else if (!isShopTrying || type is not (ItemType.FrontHair or ItemType.BackHair)) await UpdateItem(Empty, [(type, id)]);
    }

    int LimitOf(ItemType type) => type switch
    {
        ItemType.Inner => layeringCount.Inner,
        ItemType.Outer => layeringCount.Outer,
        ItemType.AccessoryHair => layeringCount.HairAcc,
        ItemType.AccessorySkin or ItemType.AccessoryEyemask => layeringCount.Makeup,
        _ => layeringCount.Acc,
    };

    /// <summary>The figure takes changes in the order of the taps, however long each one loads.</summary>
    Task InTurnAsync(Func<Task> change)
    {
        return lastChange = RunAsync(lastChange);

        async Task RunAsync(Task earlier)
        {
            await Task.WhenAny(earlier);  // its failure is its own caller's
            await change();
        }
    }

    /// <summary>Nothing comes off before all that goes on has loaded.</summary>
    async Task ChangeFigureAsync(List<Worn> putOn, Func<IEnumerable<string>> takeOff)
    {
        var items = await Task.WhenAll(putOn.Select(item => AvorinCreator.LoadItemAsync(item.Id, active: false).FirstOrDefaultAsync()));
        if (Entity.Live() == null)
        {
            foreach (var item in items) item?.DestroyItem();
            return;
        }

        foreach (var id in takeOff().ToList()) Entity.DetachItem(id);
        foreach (var (item, (type, _)) in items.Zip(putOn))
        {
            if (item == null) continue;

            item.RootObject.Active = true;
            Entity.AttachItem(item);
            NoteColorChoices(type, item);
            UpdateColorIndex(type);
        }
        ArrangeFigure();
        UpdateEmptyFashionNotice();
        Entity.HideTargetItem(DefaultFashionItem[ItemType.Tops], FashionFlag.FlagType.k_HIDE_UNDER_WEAR_TOP);
        Entity.HideTargetItem(DefaultFashionItem[ItemType.Bottoms], FashionFlag.FlagType.k_HIDE_UNDER_WEAR_BTM);
    }

    /// <summary>Whatever the order of the changes, the items lie over each other as on an avatar that is built from the outfit.</summary>
    void ArrangeFigure() => Entity.Arrange(AvorinCreator.GetEquipItemIds(Coordinate));

    /// <summary>The default items for empty slots that the figure doesn't wear yet. A one-piece needs no underwear.</summary>
    IEnumerable<Worn> MissingDefaults()
    {
        ItemType[] underwear = Wearing.Onepiece.Id == "" ? [ItemType.Tops, ItemType.Bottoms] : [];
        ItemType[] slots = [ItemType.FrontHair, ItemType.BackHair, .. underwear];
        return slots.Where(type => Wearing.ToId(type) == "" && !IsEquip(DefaultFashionItem[type]))
            .Select(type => (type, DefaultFashionItem[type]));
    }
}
