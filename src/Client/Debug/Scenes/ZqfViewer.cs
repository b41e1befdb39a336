/*
 * Loads the game, then places a sleeping backdrop and an enlarged dummy, both with touch areas so
 * that a TransformerSurface can move them. The public constants, enums and list name the kinds of
 * room pieces and how they map to item types.
 */
namespace Varnel.Ostrel.Develop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>A large dummy to try vector items on, and a backdrop for room pieces that starts hidden.</summary>
public sealed class ZqfViewer : AbstractTestScene
{
    public const string ZQF_JOINT = "ZQF_Vector";

    /// <summary>
    /// F goes with the dummy and P with the backdrop, as in the CENTER_POS fields.
    /// </summary>
    const float DEF_SCALE_F = 1.6f, DEF_SCALE_P = 0.5f;

    public static readonly Vector3 PUT_ON_POS_P = new(0, 0, -1);

    /// <summary>By <see cref="PotType"/>.</summary>
    public static readonly IReadOnlyList<ItemType> PotTypeList =
    [
        ItemType.Pot, ItemType.Ground, ItemType.Tree, ItemType.Bath, ItemType.Bed, ItemType.Toilet, ItemType.Rug,
        ItemType.DecoLeft, ItemType.DecoCenter, ItemType.DecoRight, ItemType.Fence, ItemType.Frame,
        ItemType.Sky, ItemType.SkyDecoTop, ItemType.SkyDecoBottom, ItemType.None,
    ];

    static readonly Vector3 CENTER_POS_F = new(0, -2.5f, 0), CENTER_POS_P = new(0, 0, 10);

    /// <summary>
    /// The order must match PotTypeList, where the value is the index: DECO_LEFT is 7 and finds
    /// ItemType.DecoLeft, and MAX is 15 and finds ItemType.None. Add a kind to both at the same
    /// place.
    /// </summary>
    public enum PotType
    {
        POT, GROUND, TREE, BATH, BED, TOILET, RUG, DECO_LEFT, DECO_CENTER, DECO_RIGHT, FENCE, FRAME,
        SKY, SKY_DECO_TOP, SKY_DECO_BOTTOM, MAX,
    }

    public enum PotFrameType { NONE, TOP, CENTER, BOTTOM, MAX }

    /// <summary>
    /// Null until the last step of Load has ended.
    /// </summary>
    public Avorin Torso { get; private set; } = null!;

    protected override async Task Load((string Key, object Value)[] args)
    {
        await LoadGameAsync();
        var backdrop = await CreateAsync("RemoveData/ZqfViewerBG", CENTER_POS_P);
        backdrop.Scale = new(DEF_SCALE_P, DEF_SCALE_P, 1);
        backdrop.Active = false;
        // The area is in the backdrop's own space, so at scale 0.5 it covers about 7.3 × 15.8
        // units of its parent.
        Transformer.TapScriptEnable(backdrop, Transformer.Around(Vector2.Zero, new(14.61f, 31.66273f)));
        Torso = await TestTorso.CreateAsync(AvorinCreator.TorsoPath, Node, CENTER_POS_F, DEF_SCALE_F);
    }
}
