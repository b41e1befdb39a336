namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>An avatar's place on the floor. The avatar itself may leave it for a while, to sit in a piece of furniture.</summary>
public sealed class PotAvorin : PotCellObject
{
    const string OverheadPath = "UI/Pot/PelorinOverheadCanvas";

    public Avorin Entity { get; private set; } = null!;

    public static async Task<PelorinOverhead> LoadOverheadTemplateAsync() =>
        await Bundle.Builtin.LoadAsync<PelorinOverhead>(OverheadPath) ?? throw new FileNotFoundException($"{OverheadPath} is missing");

    /// <summary>The caller puts them on their cells with <see cref="PotCellObject.Setup"/>.</summary>
    public static async Task<PotAvorin[]> MultiCreateAsync(IReadOnlyList<CreateParametor> param, Node parent) =>
        Wrap(await AvorinCreator.CreateAsync([.. param.Select(one => one.Coordinate)], parent), param, parent);

    /// <summary>The same for the player's own avatars, whose items stay cached.</summary>
    public static async Task<PotAvorin[]> MultiCreateSelfAsync(IReadOnlyList<CreateParametor> param, Node parent) =>
        Wrap(await AvorinCreator.CreateSelfAsync([.. param.Select(one => one.Coordinate)], parent), param, parent);

    protected override void OnDestroy() => Entity.Node.Destroy();

    static PotAvorin[] Wrap(IEnumerable<Avorin> avorins, IReadOnlyList<CreateParametor> param, Node parent) => [.. avorins.Select((avorin, index) =>
    {
        var place = new Node($"Avorin_{index}", parent).Add<PotAvorin>();
        place.Entity = avorin;
        avorin.Node.SetParent(place.Node);
        avorin.Node.Position = Vector3.Zero;
        avorin.SetDirection(param[index].Direction);
        return place;
    })];

    public readonly record struct CreateParametor(
        string Name, Coordinate Coordinate, Vector2Int Position, AvorinDef.Direction Direction, bool Self = true, int LayerOffset = 0);
}
