namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>An avatar's place on the floor. The avatar itself may leave it for a while, to sit in a piece of furniture.</summary>
public sealed class PotAvorin : PotCellObject
{
    const string OverheadPath = "UI/Pot/PelorinOverheadCanvas", ShadowPath = "room/AvatarShadow";

    /// <summary>Steps don't move the shadow. Above them it loses this share for each unit of height.</summary>
    const float StepHeight = 0.1f, LossByHeight = 0.3f;

    Node shadow = null!, frame = null!;

    public Avorin Entity { get; private set; } = null!;

    public static Task<PelorinOverhead> LoadOverheadTemplateAsync() => LoadAsync<PelorinOverhead>(OverheadPath);

    /// <summary>The caller puts them on their cells.</summary>
    public static Task<PotAvorin[]> MultiCreateAsync(IReadOnlyList<CreateParametor> param, Node parent) =>
        PlaceAsync(AvorinCreator.CreateAsync([.. param.Select(one => one.Coordinate)], parent), param, parent);

    /// <summary>The same for the player's own avatars, whose items stay cached.</summary>
    public static Task<PotAvorin[]> MultiCreateSelfAsync(IReadOnlyList<CreateParametor> param, Node parent) =>
        PlaceAsync(AvorinCreator.CreateSelfAsync([.. param.Select(one => one.Coordinate)], parent), param, parent);

    /// <param name="slot">The avatar's number in the room, which keeps the order of drawing.</param>
    public void Place(int slot, int backItemOffset, Vector2Int cell)
    {
        Entity.Render.SetOffset(slot);
        Entity.Render.SetBackItemOffset(backItemOffset);
        Setup(Entity.Render, ItemType.None, cell, Vector2Int.One);
    }

    protected override void OnLate()
    {
        // The places of a timeline may hang in the air.
        shadow.Active = Entity.SafeActiveSelf && Entity.Node.Above<TimelineService>() is null;
        var size = Math.Clamp(1 - (frame.Position.Y - StepHeight) * LossByHeight, 0, 1) * Math.Min(1, frame.Scale.Y * 1.2f);
        shadow.Scale = new(size, size, 1);
    }

    protected override void OnDestroy() => Entity.Node.Destroy();

    static async Task<T> LoadAsync<T>(string path) where T : Thing =>
        await Bundle.Builtin.LoadAsync<T>(path) ?? throw new FileNotFoundException($"{path} is missing");

    static async Task<PotAvorin[]> PlaceAsync(Task<Avorin[]> creation, IReadOnlyList<CreateParametor> param, Node parent)
    {
        var shadow = await LoadAsync<Node>(ShadowPath);
        return [.. (await creation).Select((avorin, index) =>
        {
            var place = new Node($"Avorin_{index}", parent).Add<PotAvorin>();
            place.Entity = avorin;
            place.shadow = shadow.Clone(avorin.Node);
            place.frame = avorin.Animation.Animator.Node.Find($"{AvorinDef.LeftDown}/{AvorinDef.BoneDownFrame}")!;
            avorin.Node.SetParent(place.Node);
            avorin.Node.Position = Vector3.Zero;
            avorin.SetDirection(param[index].Direction);
            return place;
        })];
    }

    public readonly record struct CreateParametor(
        string Name, Coordinate Coordinate, Vector2Int Position, AvorinDef.Direction Direction, bool Self = true, int LayerOffset = 0)
    {
        /// <summary>The player's two avatars, each with its own place.</summary>
        public static CreateParametor[] OwnPair(
            IUserModel user, IReadOnlyList<Vector2Int> cells, IReadOnlyList<AvorinDef.Direction> directions) =>
            [.. user.Fashion.Coordinates.Select((look, index) =>
                new CreateParametor(user.Account.PelorinNames[index], look, cells[index], directions[index]))];
    }
}
