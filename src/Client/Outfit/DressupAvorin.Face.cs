namespace Varnel.Ostrel.Outfit;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

// Colours, the places of face parts, and height. A part that brings its own colours has its index apart from the palette's.
public sealed partial class DressupAvorin
{
    static readonly ItemType[] ColoredParts = [ItemType.Eye, ItemType.EyeBrow, ItemType.Face, ItemType.Mouth, ItemType.Cheek];

    readonly Dictionary<ItemType, Color[][]> colorSpecify = [];

    /// <summary>The colour choices that the worn part brings; none if it takes the palette's.</summary>
    public IReadOnlyList<Color[]> GetColorSpecify(ItemType type) => colorSpecify.GetValueOrDefault(type, []);

    /// <summary>-1 for a type without colour.</summary>
    public int GetColorIndex(ItemType type)
    {
        if (!type.TryParseAvorinColorType(out var kind)) return -1;
        if (GetColorSpecify(type) is not { Count: > 0 } choices) return ColorInfo.GetColorIndex(kind);

        var index = ExpandColorInfo.GetColorIndex(kind);
        return index >= 0 && index < choices.Count ? index : 0;
    }

    public void SetColorIndex(ItemType type, int index)
    {
        if (!type.TryParseAvorinColorType(out var kind)) return;

        (GetColorSpecify(type).Count > 0 ? ExpandColorInfo : ColorInfo).SetColorIndex(kind, index);
        UpdateColorIndex(type);
    }

    /// <summary>Gives the figure the working copy's colour for this part.</summary>
    public void UpdateColorIndex(ItemType type)
    {
        if (!type.TryParseAvorinColorType(out var kind)) return;

        if (GetColorSpecify(type) is { Count: > 0 } choices) Entity.SetColor(kind, choices[GetColorIndex(type)]);
        else Entity.SetColorIndex(kind, GetColorIndex(type));
    }

    public FaceAdjustItem? GetFaceInfo(ItemType type) => FaceAdjust.GetItem(type);

    /// <summary>Each value is kept within -1 and 1. Only eyes change their size.</summary>
    public void SetPartsPosition(ItemType type, float x, float y, float scale)
    {
        if (Entity.Live() == null) return;

        FaceAdjust.SetItemValue(type, Math.Clamp(x, -1, 1), Math.Clamp(y, -1, 1), Math.Clamp(scale, -1, 1));
        AvorinCreator.Adjust(Entity, FaceAdjust, BodyAdjust);
    }

    public float GetBodyScale() => BodyAdjust?.GetBodyScale() ?? 0;

    public void SetBodyScale(float scale)
    {
        Coordinate.BodyAdjust ??= new();
        Coordinate.BodyAdjust.SetBodyScale(scale);
        Entity.SetCustomBodyScale(scale);
    }

    void NoteColorChoices(ItemType type, AvorinItem? item)
    {
        if (ColoredParts.Contains(type)) colorSpecify[type] = item?.ColorTransFlag?.ColorSpecify ?? [];
    }

    void ShowColorsAndShape()
    {
        foreach (var type in ColoredParts) UpdateColorIndex(type);
        Entity.UpdateFaceColors();
        AvorinCreator.Adjust(Entity, FaceAdjust, BodyAdjust);
    }
}
