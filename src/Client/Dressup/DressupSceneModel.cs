namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

/// <summary>
/// The model of one visit to the dress-up scene: for dressing up, for creating a character, or for trying on what isn't owned.
/// The two avatars come to it under the keys 1 and 2.
/// </summary>
public sealed partial class DressupSceneModel(
    IUserModel userModel, MasterHandler masterHandler, ItemSortingService sortingService, long lastOpenTime, bool debug,
    CharacterCreate.Parameter? characterCreateParam = null)
    : EditorItemModel<DisplayItem>(userModel, masterHandler, sortingService, userModel.Fashion, ClosetCategories, lastOpenTime)
{
    static readonly ItemCategory[] ClosetCategories = [ItemCategory.Fashion, ItemCategory.PelorinPerfume];

    public bool CharacterCreateMode => characterCreateParam != null;
    public int CharacterCreateIndex => characterCreateParam?.Index ?? 0;

    IUserFashionModel Fashion => userModel.Fashion;
    IItemMasterHolder ItemMaster => masterHandler.Item;

    /// <summary>The two outfits that the scene starts from.</summary>
    public IReadOnlyList<Coordinate> GetCoordinates() =>
        characterCreateParam?.Coordinates ?? (debug ? Fashion.Coordinates : Fashion.OriginCoordinates);

    public bool IsChanged(IReadOnlyDictionary<int, DressupAvorin> avatars) =>
        !avatars[1].Coordinate.Equals(Fashion.Coordinates[0]) || !avatars[2].Coordinate.Equals(Fashion.Coordinates[1]);

    /// <summary>Sends both outfits once somebody subscribes. In character creation the outfit only goes back to its parameter.</summary>
    public Observable<Unit> ApplyFashion(IReadOnlyDictionary<int, DressupAvorin> avatars, string pelorinThumbUrl1, string pelorinThumbUrl2)
    {
        if (characterCreateParam is { Index: var index, Coordinates: var created })
        {
            created[index] = avatars[index + 1].Coordinate;
            return Observable.Return(Unit.Default);
        }

        var request = new CoordinateParameter
        {
            Coordinate1 = avatars[1].Coordinate,
            Coordinate2 = avatars[2].Coordinate,
            PelorinThumbUrl1 = pelorinThumbUrl1,
            PelorinThumbUrl2 = pelorinThumbUrl2,
        };
        return Fashion.UpdateCoordinateRequestAsync(request, debug);
    }

    /// <summary>Whether the item is tried on, itself or as a part of a set.</summary>
    public override bool IsTryOnItem(string itemId) =>
        tryOnData.TryOnItemIds.Any(id => id == itemId || ItemMaster.TryGet(id, out var set) && set.SetItemIds.Contains(itemId));
}
