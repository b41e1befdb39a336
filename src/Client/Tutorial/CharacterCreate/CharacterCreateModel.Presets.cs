/*
 * Looks up the presets that the server sent and builds outfits from them. Hair, face and clothes
 * each have a method that goes through Mix, which copies the selected outfit and the preset and
 * lets a callback carry over its own share. Until the replies are there, counts are 0 and lookups
 * give null, so callers can ask at any time but must expect null.
 */
namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Tutorial;

// The server's presets. An outfit takes hair, face and clothes each from one of them; what is handed out is a copy.
partial class CharacterCreateModel
{
    TutorialFashionPresetReply? fashionPresets;
    TutorialPotPresetReply? potPresets;

    /// <summary>
    /// Speaks for the fashion presets only; the room presets may still be absent.
    /// </summary>
    public bool IsValid => fashionPresets != null;
    public int PerfumeCount => fashionPresets?.PerfumeList.Count ?? 0;
    public int PotPresetCount => potPresets?.PresetList.Count ?? 0;

    public int GetFashionPresetCount(int index) => PresetsOf(index)?.Count ?? 0;

    /// <summary>
    /// Returns the preset itself, not an index. A negative or too large item index gives null, as
    /// does an avatar index other than 0 or 1.
    /// </summary>
    public TutorialFashionPresetItem? IndexOfFashionPreset(int index, int itemIndex) => PresetsOf(index)?.ElementAtOrDefault(itemIndex);

    /// <summary>
    /// Null for an index outside the list, and also for an id that the item master doesn't know.
    /// </summary>
    public ClientItemMst? IndexOfPerfume(int index) =>
        fashionPresets?.PerfumeList.ElementAtOrDefault(index) is { } id ? itemMaster.GetOrDefault(id) : null;

    /// <summary>The tree of a room preset.</summary>
    public ClientItemMst? IndexOfTree(int index) => potPresets?.PresetList.ElementAtOrDefault(index)?.EquipItems
        .Select(item => itemMaster.GetOrDefault(item.ItemId)).FirstOrDefault(item => item?.Type == ItemType.Tree);

    public PersonalityConfig? GetPersonalityConfig(string perfumeId) => personalityMaster.CreateConfig(perfumeId);

    /// <summary>
    /// Front and back hair change together; all else stays as selected.
    /// </summary>
    public Coordinate? GetPresetHairCoord(int avorinIndex, int itemIndex) => Mix(avorinIndex, itemIndex, (outfit, preset) =>
    {
        outfit.Wearing.FrontHair = preset.Wearing.FrontHair;
        outfit.Wearing.BackHair = preset.Wearing.BackHair;
    });

    /// <summary>In the clothes that the avatar began with.</summary>
    public Coordinate? GetPresetFaceCoord(int avorinIndex, int itemIndex) => Mix(avorinIndex, itemIndex, (outfit, preset) =>
    {
        var worn = outfit.Wearing;
        // Takes only tops, bottoms, one-piece and shoes from the original outfit. Inners, outers
        // and accessories end up empty, so nothing chosen since then covers the new look.
        ChangeClothes(worn, userModel.Fashion.OriginCoordinates[avorinIndex].Wearing.Clone());
        worn.Shape = preset.Wearing.Shape;
        worn.Eye = preset.Wearing.Eye;
        worn.Eyebrow = preset.Wearing.Eyebrow;
        worn.Nose = preset.Wearing.Nose;
        worn.Mouth = preset.Wearing.Mouth;
        worn.Cheek = preset.Wearing.Cheek;
        // Adjustments and colours belong to the face preset, so they change here and not with the
        // hair or the clothes.
        outfit.FaceAdjust = preset.FaceAdjust;
        outfit.BodyAdjust = preset.BodyAdjust;
        outfit.Color = preset.Color;
        outfit.ExpandColor = preset.ExpandColor;
    });

    public Coordinate? GetPresetClothesCoord(int avorinIndex, int itemIndex) => Mix(avorinIndex, itemIndex, (outfit, preset) =>
    {
        var worn = outfit.Wearing;
        // Must come before the additions: it empties the layered lists, which would otherwise hold
        // the old pieces along with the preset's.
        ChangeClothes(worn, preset.Wearing);
        worn.Inners.Add(preset.Wearing.Inners);
        worn.Outers.Add(preset.Wearing.Outers);
        worn.Accessories.Add(preset.Wearing.Accessories);
        worn.HairAccessories.Add(preset.Wearing.HairAccessories);
    });

    /// <summary>Also takes off all that is worn in layers.</summary>
    static void ChangeClothes(Wearing worn, Wearing clothes)
    {
        worn.Tops = clothes.Tops;
        worn.Bottoms = clothes.Bottoms;
        worn.Onepiece = clothes.Onepiece;
        worn.Shoes = clothes.Shoes;
        worn.Inners.Clear();
        worn.Outers.Clear();
        worn.Accessories.Clear();
        worn.HairAccessories.Clear();
    }

    IList<TutorialFashionPresetItem>? PresetsOf(int index) => index switch
    {
        0 => fashionPresets?.PresetList1,
        1 => fashionPresets?.PresetList2,
        _ => null,
    };

    Coordinate? Mix(int avorinIndex, int itemIndex, Action<Coordinate, Coordinate> takeFromPreset)
    {
        // Checked before the selected outfits are indexed, so an avatar index without presets
        // returns null here.
        if (IndexOfFashionPreset(avorinIndex, itemIndex) is not { } preset) return null;

        // Works on a copy, so a preview leaves the selection unchanged until the caller stores the
        // result. The preset is copied too, so the outfit doesn't share parts with the server's
        // reply.
        var outfit = selectedCoord[avorinIndex].Clone();
        takeFromPreset(outfit, preset.Coord.Clone());
        return outfit;
    }
}
