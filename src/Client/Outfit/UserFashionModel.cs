/*
 * Keeps the player's two outfits and sends changes of them to the server. Outfits from a reply or
 * a request pass through Validate, which sorts their layered items by type, and get default
 * perfumes in WithPerfumes. Wear then replaces the stored pair, for a sent change only once the
 * server has replied. A debug pair stays local and hides the stored one in Coordinates until Wear
 * or Reset clears it.
 */
namespace Varnel.Ostrel.Outfit;

using Google.Protobuf.Collections;
using Grpc.Core;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Tutorial;

public sealed partial class UserFashionModel(INetworkHandler network, IItemMasterHolder itemMaster) : IUserFashionModel, IPlayerData
{
    public const string DefaultPerfumeId1 = "1033-1-009-CP", DefaultPerfumeId2 = "1033-1-012-CP";

    /// <summary>What an avatar wears where it would wear nothing.</summary>
    public static readonly IReadOnlyDictionary<ItemType, string> DefaultFashionItem = new Dictionary<ItemType, string>
    {
        [ItemType.FrontHair] = "0-0-02-F",
        [ItemType.BackHair] = "0-0-03-F",
        [ItemType.Tops] = "0-0-05-F",
        [ItemType.Bottoms] = "0-0-06-F",
    };

    /// <summary>
    /// The code here gives each of them two outfits or none. An empty debug list means that nothing
    /// is overridden.
    /// </summary>
    IReadOnlyList<Coordinate> coordinates = [], debugCoordinates = [];

    public IReadOnlyList<Coordinate> Coordinates => debugCoordinates.Count > 0 ? debugCoordinates : coordinates;
    public IReadOnlyList<Coordinate> OriginCoordinates => coordinates;

    public void Reset()
    {
        coordinates = debugCoordinates = [];
        ResetBook();
    }

    /// <summary>
    /// Validate and Wear change the given messages themselves and keep them, so the caller hands
    /// them over.
    /// </summary>
    public void Update(Coordinate coord1, Coordinate coord2) => Wear(Validate(coord1), Validate(coord2));

    public async Task LoadAsync()
    {
        var reply = await network.CallAsync(to => new Fashion.FashionClient(to).GetCoordinateAsync(new Empty()));
        Update(reply.Coordinate1, reply.Coordinate2);
    }

    /// <summary>
    /// Needs a loaded pair, as indexing the empty lists left by Reset throws. The clones keep the
    /// exclusion away from the stored outfits.
    /// </summary>
    public Coordinate[] GetCoordinatesExcludeType(params ItemType[] types) =>
    [
        Coordinates[0].Clone().GetCoordinatesExcludeType(itemMaster, types),
        Coordinates[1].Clone().GetCoordinatesExcludeType(itemMaster, types),
    ];

    public Observable<Unit> UpdateCoordinateRequestAsync(CoordinateParameter request, bool debug)
    {
        if (!debug)
            return SendOutfits(request, invoker => new Fashion.FashionClient(invoker).UpdateCoordinateV2Async(request))
                .Do(_ => VeskService.actionPlayed(VeskActionType.DressupDaily));

        debugCoordinates = WithPerfumes(Validate(request.Coordinate1).Clone(), Validate(request.Coordinate2).Clone());
        return Observable.Return(Unit.Default);
    }

    public Observable<Unit> UpdateCoordinateRequestAsyncForTutorial(CoordinateParameter request) =>
        SendOutfits(request, invoker => new Tutorial.TutorialClient(invoker).SelectedTutorialFashionPresetAsync(request));

    Observable<Unit> SendOutfits(CoordinateParameter request, Func<CallInvoker, AsyncUnaryCall<Empty>> call)
    {
        // Validate sifts the request's own lists, so the call sends them sorted too. Perfumes are
        // filled in on the clones, so the defaults stay out of the request.
        var first = Validate(request.Coordinate1).Clone();
        var second = Validate(request.Coordinate2).Clone();
        return network.AsyncUnaryCallObservable(call, useConnecting: true, NetworkErrorNotifyRule.OpenTiming).Select(_ =>
        {
            // Runs on a reply only, so a failed call leaves the old outfits on.
            Wear(first, second);
            return Unit.Default;
        });
    }

    void Wear(Coordinate first, Coordinate second)
    {
        coordinates = WithPerfumes(first, second);
        debugCoordinates = [];
    }

    static Coordinate[] WithPerfumes(Coordinate first, Coordinate second)
    {
        if (first.PerfumeId == "") first.PerfumeId = DefaultPerfumeId1;
        if (second.PerfumeId == "") second.PerfumeId = DefaultPerfumeId2;
        return [first, second];
    }

    /// <summary>Brings layered items into the lists of their types. What belongs into none is taken off, but unknown items stay.</summary>
    Coordinate Validate(Coordinate coordinate)
    {
        var worn = coordinate.Wearing;
        // Inners and Outers pass no PlaceOf, so a stray item there is just taken off. A hair
        // accessory that Skins doesn't accept moves to HairAccessories, and needs no second pass
        // there, since PlaceOf chose that list by the same type.
        Sift(worn.Inners, type => type == ItemType.Inner);
        Sift(worn.Outers, type => type == ItemType.Outer);
        Sift(worn.Accessories, type => type.IsCommonLayeringAccessory(), PlaceOf);
        Sift(worn.HairAccessories, type => type == ItemType.AccessoryHair, PlaceOf);
        Sift(worn.Skins, type => type.IsFaceAccessoryType(), PlaceOf);
        return coordinate;

        RepeatedField<WearingItem>? PlaceOf(ItemType type) => type switch
        {
            ItemType.AccessoryHair => worn.HairAccessories,
            ItemType.AccessorySkin => worn.Skins,
            _ when type.IsCommonLayeringAccessory() => worn.Accessories,
            _ => null,
        };
    }

    void Sift(RepeatedField<WearingItem> list, Func<ItemType, bool> belongs, Func<ItemType, RepeatedField<WearingItem>?>? placeOf = null)
    {
        // Loops over a copy, because the body removes from the list itself.
        foreach (var item in list.ToList())
            if (itemMaster.TryGet(item.Id, out var master) && !belongs(master.Type))
            {
                list.Remove(item);
                placeOf?.Invoke(master.Type)?.Add(item);
            }
    }
}
