/*
 * Owns the avatars on the shop's stage, from loading and dressing to disposal. Initilize must run
 * first, since it builds the layout provider and stores the services that the other methods use.
 * CreateAsync loads figures under a sleeping node, then Add wraps, places and registers each one.
 * The lists avorins and currentPosition run in parallel, and the index in them is the avatar's
 * number in every layout. Clear empties both and makes loads still in flight end as cancelled.
 */
namespace Varnel.Ostrel.Shop;

using System.Diagnostics.CodeAnalysis;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>The stage's avatars, four at most. A screen calls <c>Clear</c> and <c>ResetPosition</c>, then <c>CreateAsync</c>.</summary>
public sealed partial class ShopAvorinController : Component
{
    const int BackItemOffset = -3;

    /// <summary>A pair drops onto the stage: one clip for each of the two.</summary>
    public static readonly IReadOnlyList<string> LandingClips = ["COMM28_274_Lottery_LandingA", "COMM28_275_Lottery_LandingB"];

    static readonly AnimationType[] PreLoadAnimations = [AnimationType.Idle, AnimationType.Turn, AnimationType.Run, AnimationType.Refuse];

    [FromTemplate] Position[] leftSelectPosition = [], pairPosition = [];
    [FromTemplate] Vector2Int potSelectCell, potSingleCell;
    [FromTemplate] Vector2Int[] potDoubleCell = [], potTripleCell = [], potQuadrupleCell = [];

    /// <summary>
    /// Later layouts go by the number of entries here, so CreateAsync expects a cleared stage: its
    /// own places are computed only for the outfits it is given.
    /// </summary>
    readonly List<DressupAvorin> avorins = [];

    /// <summary>Where each avatar was last sent.</summary>
    readonly List<Position> currentPosition = [];

    ShopAvorinPositionProvider shopPositionProvider = null!;
    MasterHandler masterHandler = null!;
    AnimationWaiter animationWaiter = null!;
    LayeringCount layeringCount = null!;
    /// <summary>
    /// The avatar that the layouts bring to the centre or to the first place. Creating avatars and
    /// resetting positions set it back to 0.
    /// </summary>
    int currentSelectedAvorinIndex;

    /// <summary>Counts the clearings, so that avatars that were loading at one never arrive.</summary>
    int generation;

    public IReadOnlyList<DressupAvorin> Avorins => avorins;

    PotCellSet Cells => new(potSelectCell, potSingleCell, potDoubleCell, potTripleCell, potQuadrupleCell);

    public void Initilize(MasterHandler masterHandler, AnimationWaiter animationWaiter, IUserMaxCount maxCount, CellSettings cellSettings)
    {
        this.masterHandler = masterHandler;
        this.animationWaiter = animationWaiter;
        layeringCount = new(maxCount);
        IsometricProjection.UpdateSettings(cellSettings);
        shopPositionProvider = new(Cells, pairPosition, leftSelectPosition);
        currentSelectedAvorinIndex = 0;
    }

    /// <summary>
    /// Rebuilds the layouts from the configured cells but moves no avatar. Without it, offsets from
    /// successive CreateAsync calls add up: two calls with 1 for the same count raise the places by
    /// 2.
    /// </summary>
    public void ResetPosition()
    {
        currentSelectedAvorinIndex = 0;
        shopPositionProvider.ResetPosition(Cells);
    }

    /// <summary>Adds one avatar for each outfit. Ends as cancelled if the stage is cleared meanwhile.</summary>
    /// <param name="yPosOffset">Moves the places in the room up by so many cells.</param>
    public async Task CreateAsync(GachaType type, IReadOnlyList<Coordinate> coordinates, int yPosOffset = 0)
    {
        // Leaves before any state changes, so the index and the offsets stay as they were.
        if (coordinates.Count == 0) return;

        currentSelectedAvorinIndex = 0;
        var countType = GetCountTypeFromCountNum(coordinates.Count);
        shopPositionProvider.SetOffset(countType, yPosOffset);
        var places = shopPositionProvider.GetPositions(0, type, countType, isContainFashionAB: false);
        // The list fixes the copies once; a lazy query would clone again when the outfits are
        // zipped below, and the avatars would be registered with other objects than they were made
        // from.
        var outfits = coordinates.Select(WithPerfume).ToList();
        // Taken before the wait and compared after it; a Clear in between raises the counter and
        // makes the two differ.
        var before = generation;

        // Asleep, or those that are ready first would stand in the middle.
        var wings = new Node("wings", Node) { Active = false };
        try
        {
            var made = await AvorinCreator.CreateAsync(outfits, wings);
            // Also covers the case that this component was destroyed during the load. It must be
            // checked before Add touches the lists.
            if (generation != before || this.Live() is null) throw new OperationCanceledException();

            foreach (var (figure, outfit, place) in made.Zip(outfits, places)) Add(figure, outfit, place);
        }
        finally
        {
            // On success Add has already moved the figures to the stage; after a cancelled or
            // failed load, any that were made are still under this node.
            wings.Destroy();
        }

        // The avatars already stand on the stage here; this wait only delays the end of the task
        // until their clips are loaded.
        await animationWaiter.PreloadAsync(avorins.SelectMany(avorin => avorin.GetAnimationPaths(PreLoadAnimations)));
    }

    /// <summary>Dresses an avatar in a whole outfit.</summary>
    public async Task UpdateCoordinate(int id, Coordinate coordinate)
    {
        // An index without an avatar is ignored.
        if (GetAvorin(id) is not { } avorin) return;

        var personality = masterHandler.Personality.CreateConfig(coordinate.PerfumeId);
        await avorin.UpdateFullCoordinate(coordinate, personality, masterHandler.Item.GetOrDefault, true);
    }

    public void Clear()
    {
        // Moves and the floating timer are stopped before the avatars are disposed, because their
        // callbacks would otherwise still act on them. StopMove may raise MoveInterrupted while
        // the avatars still exist.
        generation++;
        StopMove();
        StopFloating();
        foreach (var avorin in avorins) avorin.Dispose();
        avorins.Clear();
        currentPosition.Clear();
    }

    /// <summary>
    /// Answers null for an index outside the list, which callers use as their range check.
    /// </summary>
    public DressupAvorin? GetAvorin(int index) => avorins.ElementAtOrDefault(index);

    public Avorin[] GetAvorins() => [.. avorins.Select(avorin => avorin.Entity)];

    /// <summary>Of overlapping avatars the first one is hit.</summary>
    public bool TryGetHitAvorin(Camera targetCamera, Vector2 screenPoint, [NotNullWhen(true)] out DressupAvorin? avorin) =>
        (avorin = avorins.Find(one => one.Entity.Node.Get<RectHolder>()?.IsHit(targetCamera, screenPoint) == true)) is not null;

    public void SetOrderInLayer(int order)
    {
        foreach (var avorin in avorins) avorin.Entity.Render.SetOffset(order);
    }

    public void ResetOrderInLayer() => SetOrderInLayer(0);

    public void PlayLanding()
    {
        // The clips alternate by index: avatars 0 and 2 play the first, 1 and 3 the second.
        foreach (var (index, avorin) in avorins.Index()) avorin.PlayAnimationOneShot(LandingClips[index % LandingClips.Count]);
    }

    /// <summary>The next layout puts this avatar into the centre.</summary>
    public void SetCurrentSelectedIndex(int currentCenterIndex) => currentSelectedAvorinIndex = currentCenterIndex;

    /// <summary>Not while the avatars are on their way.</summary>
    public void Turn(int index)
    {
        // A running move sets the direction itself on arrival and would undo the turn.
        if (!AnimationPlaying && GetAvorin(index) is { } avorin) Turn(avorin);
    }

    public static void Turn(DressupAvorin avorin)
    {
        avorin.PlayAnimationOneShot(AnimationType.Turn);
        // Any direction other than LEFT_DOWN turns into LEFT_DOWN, so two turns bring back an
        // avatar that faced either of the two.
        var facesLeft = avorin.GetDirection() == AvorinDef.Direction.LEFT_DOWN;
        avorin.SetDirection(facesLeft ? AvorinDef.Direction.RIGHT_DOWN : AvorinDef.Direction.LEFT_DOWN);
    }

    /// <summary>
    /// Works because the enum's values are the counts: 3 becomes Triple, while -1 or 5 throws. 0
    /// passes as None, for which there is no layout.
    /// </summary>
    static AvorinCountType GetCountTypeFromCountNum(int count) => Enum.IsDefined((AvorinCountType)count)
        ? (AvorinCountType)count
        : throw new ArgumentException($"count = {count}：countの値は0~4を想定している");

    /// <summary>
    /// The default perfume goes into a clone, so the caller's coordinate isn't changed.
    /// </summary>
    static Coordinate WithPerfume(Coordinate coordinate)
    {
        var copy = coordinate.Clone();
        if (copy.PerfumeId == "") copy.PerfumeId = UserFashionModel.DefaultPerfumeId1;
        return copy;
    }

    void Add(Avorin figure, Coordinate outfit, Position place)
    {
        // Leaving the sleeping node comes first, so the figure is under the stage's own node when
        // it is placed and starts its idle clip.
        figure.Node.SetParent(Node);
        var avorin = new DressupAvorin(figure, outfit, layeringCount);
        figure.Render.SetBackItemOffset(BackItemOffset);
        Put(avorin, place, place.Place);
        // Both lists grow together; adding to only one would give avatars the wrong targets and
        // tap areas.
        avorins.Add(avorin);
        currentPosition.Add(place);
    }
}
