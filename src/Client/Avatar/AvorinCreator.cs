namespace Varnel.Ostrel.Avatar;

using Corvel.Asset;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using static AvorinDef;

/// <summary>
/// The one way to build avatars. An item that can't be loaded is left out, and the asset handler reports it. An avatar whose parent is
/// destroyed meanwhile arrives destroyed.
/// </summary>
/// <example><code>
/// var avatar = await AvorinCreator.CreateSingleAsync(outfit, stage);
/// avatar.Animation.Play(AnimationType.Idle, loop: true);
/// </code></example>
public static class AvorinCreator
{
    public const float AvorinDefaultScale = 0.6f;
    public const string BodyPath = "avorin_body/Avorin", TorsoPath = "avorin_torso/Torso";

    public static readonly IReadOnlyDictionary<AvorinDecorationType, string> DecorationKeys = new Dictionary<AvorinDecorationType, string>
    {
        [AvorinDecorationType.Bubble] = "0-0-04-F",
        [AvorinDecorationType.Dust] = "0-0-07-F",
    };

    static readonly Dictionary<string, Node> bodyTemplates = [], decorationTemplates = [];
    static AssetHandler assets = null!;
    static ISoundPlayer sound = null!;
    static Func<string, PersonalityConfig?> getPersonality = null!;

    public static void SetManager(AssetHandler assetLoader, ISoundPlayer soundPlayer, Func<string, PersonalityConfig?> personalityOfPerfume)
    {
        assets = assetLoader;
        sound = soundPlayer;
        getPersonality = personalityOfPerfume;
        Clear();
    }

    public static void Clear()
    {
        bodyTemplates.Clear();
        decorationTemplates.Clear();
    }

    /// <summary>One avatar for each outfit, in their order.</summary>
    public static Task<Avorin[]> CreateAsync(IEnumerable<Coordinate> coordinates, Node? parent) =>
        Task.WhenAll(coordinates.Select(coordinate => CreateSingleAsync(coordinate, parent)));

    public static Task<Avorin> CreateSingleAsync(Coordinate coordinate, Node? parent) => CreateAsync(coordinate, assets.AvorinItem, parent);

    /// <summary>For the player's own avatars, whose items are kept in memory.</summary>
    public static Task<Avorin[]> CreateSelfAsync(IEnumerable<Coordinate> coordinates, Node? parent) =>
        Task.WhenAll(coordinates.Select(coordinate => CreateSelfAsync(coordinate, parent)));

    public static Task<Avorin> CreateSelfAsync(Coordinate coordinate, Node? parent) =>
        CreateAsync(coordinate, assets.SelfAvorinItem, parent);

    /// <summary>From item templates that are loaded already.</summary>
    public static async Task<Avorin> CreateAsync(Coordinate coordinate, IEnumerable<Node> templates, Node? parent)
    {
        var avorin = await CreateBodyAsync(BodyPath, coordinate.PerfumeId, parent);

        // SetScale sizes the spring collider too, but a new avatar's depth is scaled like its other axes.
        avorin.SetScale(AvorinDefaultScale);
        avorin.Node.Scale = new(AvorinDefaultScale);
        return Dress(avorin, coordinate, templates);
    }

    /// <summary>Dresses bodies that stand in a scene already, one for each outfit. Ends a frame after the last.</summary>
    public static async Task<Avorin[]> CreateAsync(IReadOnlyList<Node> bodies, IReadOnlyList<Coordinate> coordinates)
    {
        var avatars = await Task.WhenAll(coordinates.Select((coordinate, i) => CreateSingleAsync(bodies[i], coordinate)));
        await Wait.Frames(1);
        return avatars;
    }

    public static async Task<Avorin> CreateSingleAsync(Node body, Coordinate coordinate)
    {
        var templates = await LoadAsync(GetEquipItemIds(coordinate), assets.AvorinItem);
        return Dress(SetupAvorin(body, coordinate.PerfumeId), coordinate, templates);
    }

    /// <summary>An avatar in just these items, at the body's own size.</summary>
    public static async Task<Avorin> CreateAsync(IEnumerable<string> itemIds, string perfumeId, Node? parent) =>
        await ApplyAsync(await CreateBodyAsync(BodyPath, perfumeId, parent), itemIds);

    /// <summary>Puts items on, and resets face, body and colours.</summary>
    public static async Task<Avorin> ApplyAsync(Avorin avorin, IEnumerable<string> itemIds)
    {
        Attach(avorin, await LoadAsync(itemIds, assets.AvorinItem));
        Adjust(avorin, face: null, body: null);
        for (var type = ColorType.BODY; type < ColorType.MAX; type++) avorin.SetColorIndex(type, 0);
        return avorin;
    }

    /// <summary>A still dummy in the outfit, asleep, without the avatar's own face.</summary>
    public static async Task<Avorin> CreateTorsoAsync(Coordinate coordinate, Node? parent)
    {
        var ids = Underwear(coordinate.Wearing).Concat(coordinate.Wearing.ToFashionIds());
        var torso = await CreateTorsoAsync(TorsoPath, ids, parent);
        torso.Animation.Pause(true);
        torso.PauseSpringBones();
        return torso;
    }

    /// <summary>Any body in these items, without personality or colours.</summary>
    public static async Task<Avorin> CreateTorsoAsync(string path, IEnumerable<string> itemIds, Node? parent)
    {
        var templates = await LoadAsync(itemIds, assets.AvorinItem);
        var torso = await CreateBodyAsync(path, perfumeId: "", parent);
        Attach(torso, templates);
        torso.Animation.Pause(false);
        return torso;
    }

    /// <summary>Turns a body into an avatar that wears nothing.</summary>
    public static Avorin SetupAvorin(Node body, string perfumeId)
    {
        var avorin = body.Add<Avorin>();
        avorin.Init(getPersonality(perfumeId), assets.Animation.LoadObject, path => assets.Animation.LoadAsync(path, ""), sound);
        avorin.SetOffsetPosition(0, 0.2f, 0);
        return avorin;
    }

    /// <summary>All that an avatar in this outfit wears, in the order of putting on: first the defaults for empty slots.</summary>
    public static List<string> GetEquipItemIds(Coordinate coordinate)
    {
        var worn = coordinate.Wearing;
        return
        [
            .. Default(worn.FrontHair, ItemType.FrontHair), .. Default(worn.BackHair, ItemType.BackHair),
            .. Underwear(worn), .. worn.ToIds(),
        ];
    }

    /// <summary>Reports one item for the caller to attach, or null if there is none of this id.</summary>
    public static Observable<AvorinItem?> LoadItemAsync(string id, bool active) =>
        assets.AvorinItem.LoadAsync(id, "").Select(template => template == null ? null : CreateItem(template, active));

    /// <summary>Keeps these outfits' items in memory, so that an avatar changes into them without a wait.</summary>
    public static Task PreloadAsync(IEnumerable<Coordinate> coordinates) =>
        LoadAsync(coordinates.SelectMany(GetEquipItemIds).Distinct(), assets.SelfAvorinItem);

    /// <summary>Must have ended before decorations can be set.</summary>
    public static Task PreloadDecorationItemAsync() => Task.WhenAll(DecorationKeys.Keys.Select(PreloadItemAsync));

    public static async Task PreloadItemAsync(AvorinDecorationType type)
    {
        var id = DecorationKeys[type];
        if (decorationTemplates.GetValueOrDefault(id).Live() != null) return;

        if (await assets.AvorinItem.LoadAsync(id, "").FirstOrDefaultAsync() is { } template) decorationTemplates[id] = template;
    }

    public static void SetDecoration(Avorin avorin, AvorinDecorationType type, bool attach)
    {
        if (!DecorationKeys.TryGetValue(type, out var id)) return;

        if (!attach) avorin.DetachItem(id);
        else if (avorin.FindItem(id) == null && decorationTemplates.TryGetValue(id, out var template)) Attach(avorin, [template]);
    }

    public static void ToggleDecoration(Avorin avorin, AvorinDecorationType type) =>
        SetDecoration(avorin, type, attach: avorin.FindItem(DecorationKeys.GetValueOrDefault(type, "")) == null);

    /// <summary>Colours one kind as an outfit says: by the worn item's own sets if it has any, else by the palette.</summary>
    public static void SetColor(Avorin avorin, ColorType type, string itemId, ColorInfo color, ColorInfo expandColor)
    {
        if (avorin.FindItem(itemId) is not { } item) return;

        if (item.ColorTransFlag is { MultiColor: true, ColorSpecify: var sets })
            avorin.SetColor(type, sets.ElementAtOrDefault(expandColor.GetColorIndex(type)) ?? sets[0]);
        else avorin.SetColorIndex(type, color.GetColorIndex(type));
    }

    /// <summary>Shapes face and body as an outfit says. What is missing counts as 0.</summary>
    public static void Adjust(Avorin avorin, FaceAdjustInfo? face, BodyAdjustInfo? body)
    {
        avorin.SetCustomEyePositionX(face?.Eye?.PositionX ?? 0);
        avorin.SetCustomEyePositionY(face?.Eye?.PositionY ?? 0);
        avorin.SetCustomEyeScale(face?.Eye?.Scale ?? 0);
        avorin.SetCustomEybPositionX(face?.EyeBrow?.PositionX ?? 0);
        avorin.SetCustomEybPositionY(face?.EyeBrow?.PositionY ?? 0);
        avorin.SetCustomNosePositionX(face?.Nose?.PositionX ?? 0);
        avorin.SetCustomNosePositionY(face?.Nose?.PositionY ?? 0);
        avorin.SetCustomMouthPositionX(face?.Mouth?.PositionX ?? 0);
        avorin.SetCustomMouthPositionY(face?.Mouth?.PositionY ?? 0);
        avorin.SetCustomCheekPositionX(face?.Cheek?.PositionX ?? 0);
        avorin.SetCustomCheekPositionY(face?.Cheek?.PositionY ?? 0);
        avorin.SetCustomBodyScale(body?.Scale ?? 0);
    }

    static async Task<Avorin> CreateAsync(Coordinate coordinate, AssetWaiter<Node> waiter, Node? parent) =>
        await CreateAsync(coordinate, await LoadAsync(GetEquipItemIds(coordinate), waiter), parent);

    static async Task<Avorin> CreateBodyAsync(string path, string perfumeId, Node? parent)
    {
        if (bodyTemplates.GetValueOrDefault(path).Live() is not { } template)
        {
            template = await Bundle.Builtin.LoadAsync<Node>(path) ?? throw new InvalidOperationException($"There is no body '{path}'");
            bodyTemplates[path] = template;
        }

        var body = template.Clone(parent);
        body.Position = default;
        body.Angles = default;
        return SetupAvorin(body, perfumeId);
    }

    static Avorin Dress(Avorin avorin, Coordinate coordinate, IEnumerable<Node> templates)
    {
        Attach(avorin, templates);
        avorin.HideTargetItem(UserFashionModel.DefaultFashionItem[ItemType.Tops], FashionFlag.FlagType.k_HIDE_UNDER_WEAR_TOP);
        avorin.HideTargetItem(UserFashionModel.DefaultFashionItem[ItemType.Bottoms], FashionFlag.FlagType.k_HIDE_UNDER_WEAR_BTM);
        Adjust(avorin, coordinate.FaceAdjust, coordinate.BodyAdjust);

        var worn = coordinate.Wearing;
        (ColorType, WearingItem)[] colored =
        [
            (ColorType.BODY, worn.Shape), (ColorType.EYE, worn.Eye), (ColorType.EYEBROW, worn.Eyebrow),
            (ColorType.MOUTH, worn.Mouth), (ColorType.CHEEK, worn.Cheek),
        ];
        foreach (var (type, item) in colored) SetColor(avorin, type, item.Id, coordinate.Color, coordinate.ExpandColor);
        return avorin;
    }

    static void Attach(Avorin avorin, IEnumerable<Node> templates)
    {
        foreach (var template in templates) avorin.AttachItem(CreateItem(template, active: true));
    }

    static AvorinItem CreateItem(Node template, bool active)
    {
        var item = new AvorinItem(template.Clone(), template.Name);
        item.RootObject.Active = active;
        return item;
    }

    /// <summary>The templates that exist, in the order of their ids.</summary>
    static async Task<IEnumerable<Node>> LoadAsync(IEnumerable<string> ids, AssetWaiter<Node> waiter) =>
        (await Task.WhenAll(ids.Select(id => waiter.LoadAsync(id, "").FirstOrDefaultAsync()))).OfType<Node>();

    static IEnumerable<string> Underwear(Wearing worn) =>
        worn.Onepiece.Id == "" ? [.. Default(worn.Tops, ItemType.Tops), .. Default(worn.Bottoms, ItemType.Bottoms)] : [];

    static IEnumerable<string> Default(WearingItem slot, ItemType type) => slot.Id == "" ? [UserFashionModel.DefaultFashionItem[type]] : [];
}
