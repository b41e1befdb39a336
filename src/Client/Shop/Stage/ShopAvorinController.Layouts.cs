/*
 * Turns a requested layout into places and sends each avatar to the place with its own index,
 * either at once or by a joined set of tweens. PositionsOf asks the provider, FitIn may shrink the
 * result to a stage, and UpdatePosition ends the running move, records the new targets and calls
 * Send for each avatar. A single sequence stands for the whole move, so a new move replaces the
 * old one for all avatars together.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

// The layouts, and the avatars' way from one to the next.
partial class ShopAvorinController
{
    /// <summary>
    /// SamePlace is a distance below which an avatar counts as having arrived, which absorbs
    /// rounding in its position.
    /// </summary>
    const float MoveBlend = 0.1f, SamePlace = 0.00001f;

    /// <summary>At another player's stall the visitors stand in front.</summary>
    const int ThirdAvorinOrder = 262, FourthAvorinOrder = 263;

    [FromTemplate] Position[] eventTicketPosition = [], reproductEventPosition = [], campEventPosition = [];
    [FromTemplate] Position[] fleaMarketPosition = [], otherFleaMarketPosition = [];

    /// <summary>How far these stages reach to either side, and up to where goods and words hang.</summary>
    [FromTemplate] Vector2 eventTicketStage, reproductEventStage, campEventStage, fleaMarketStage;

    /// <summary>The same height for the models of a gacha of pairs.</summary>
    [FromTemplate] float pairTop;

    [FromTemplate] MoveTime moveTime = null!;

    /// <summary>
    /// Null when no move is under way; AnimationPlaying and StopMove rely on that.
    /// </summary>
    Sequence? animationSequence;

    public bool AnimationPlaying => animationSequence is not null;

    /// <summary>A move was ended before its time, so its callback never runs.</summary>
    public Signal<Unit> MoveInterrupted { get; } = new();

    /// <param name="force">At once, without running.</param>
    public void UpdatePosition(GachaType type, bool force, bool isContainFashionAB = false)
    {
        // An empty stage counts as None, for which the provider has no layout.
        if (avorins.Count == 0) return;

        var places = PositionsOf(type, isContainFashionAB);
        if (type != GachaType.FashionPair)
        {
            UpdatePosition(places, force);
            return;
        }

        UpdatePosition(FitIn(places, top: pairTop), force);
        // Runs after currentPosition holds the new targets, because the tap areas are computed
        // from them. It doesn't wait for the avatars to arrive.
        updateRect?.Invoke();
    }

    /// <param name="onComplete">Isn't called when another move takes over.</param>
    public void UpdatePosition(IReadOnlyList<Position> position, bool force, Action? onComplete = null)
    {
        // Must come before the new sequence is stored, or the old one would be lost while still
        // moving the avatars.
        StopMove();
        var move = animationSequence = new Sequence(this);
        foreach (var (index, avorin) in avorins.Index())
        {
            // The target is recorded at the start of the move, so tap areas and zooming already
            // use it while the avatar runs. The list needs at least one place for each avatar.
            currentPosition[index] = position[index];
            Send(avorin, position[index], force, move);
        }

        move.OnDone(() =>
        {
            // Cleared before the callback, so that the callback sees AnimationPlaying as false and
            // may start another move without interrupting this one.
            animationSequence = null;
            onComplete?.Invoke();
        });
    }

    public void UpdateMixPosition(bool fashion, bool force)
    {
        if (avorins.Count == 0) return;

        var places = PositionsOf(fashion ? GachaType.Fashion : GachaType.Pot);
        // True for three avatars when avatar 1 or 2 is centred; otherwise the places keep their
        // own times.
        var comesFromAfar = fashion && avorins.Count == 3 && currentSelectedAvorinIndex != 0;
        UpdatePosition(comesFromAfar ? Timed(places, moveTime.ForMixTripleZoom) : places, force);
    }

    public void UpdateLuckyBagPotPosition()
    {
        currentSelectedAvorinIndex = 0;
        UpdatePosition(GachaType.Pot, force: false);
    }

    /// <summary>Brings the selected avatar into the centre.</summary>
    public void RotatePosition(GachaType gachaType, Action? onComplete)
    {
        // Two avatars use Fashion even for gachas A and B, because the double layout's A and B
        // places ignore the selected index. SetCurrentSelectedIndex must come first, since it
        // decides who is centred.
        var (type, time) = (avorins.Count, gachaType) switch
        {
            (2, _) => (GachaType.Fashion, moveTime.ForDouble),
            (_, GachaType.FashionA or GachaType.FashionB) => (gachaType, moveTime.ForFashionAB),
            _ => (gachaType, moveTime.DefaultTime),
        };
        UpdatePosition(Timed(PositionsOf(type), time), force: false, onComplete);
    }

    /// <param name="top">Goods hang above this height.</param>
    public void UpdatePositionForStore(float offsetY, float offsetScale, float time, float top = float.MaxValue)
    {
        if (avorins.Count == 0) return;

        currentSelectedAvorinIndex = 0;
        var places = shopPositionProvider.GetStorePosition(0, offsetY, offsetScale, time, isTryOn: false);
        // A time of zero skips the run and places the avatars directly.
        UpdatePosition(FitIn(places, top: top), force: time == 0);
    }

    /// <summary>
    /// With index 1 selected the avatars trade sides; with index 0 the same call leads them back to
    /// the plain store layout. Any other index fails in the provider.
    /// </summary>
    public void SwapPositionForStore(float offsetY, float offsetScale, Action? onComplete) => UpdatePosition(
        shopPositionProvider.GetStorePosition(currentSelectedAvorinIndex, offsetY, offsetScale, moveTime.ForStore, isTryOn: true),
        force: false, onComplete);

    public void UpdatePositionForEventTicketLottery() => PlaceWithin(eventTicketStage, eventTicketPosition);

    public void UpdatePositionForReproductEvent() => PlaceWithin(reproductEventStage, reproductEventPosition);

    public void UpdatePositionForCampEvent() => PlaceWithin(campEventStage, campEventPosition);

    public void UpdatePositionForFleaMarketEvent(bool isMyStore)
    {
        PlaceWithin(fleaMarketStage, isMyStore ? fleaMarketPosition : otherFleaMarketPosition);
        if (isMyStore) return;

        // Has to follow PlaceWithin, since Step sets an order computed from the position. This
        // branch needs four avatars on the stage.
        avorins[2].Entity.Render.UpdateOrder(ThirdAvorinOrder);
        avorins[3].Entity.Render.UpdateOrder(FourthAvorinOrder);
    }

    static Position[] Timed(Position[] places, float time) => Array.ConvertAll(places, place => place with { Time = time });

    /// <summary>
    /// Takes the position apart from the place, because the caller may have adjusted it for the
    /// zoom. The spring bones stay paused until position, direction and scale are all set, so the
    /// jump doesn't count as motion.
    /// </summary>
    static void Put(DressupAvorin avorin, Position place, Vector3 at)
    {
        avorin.PauseSpringBones();
        Step(avorin, at);
        avorin.SetDirection(place.Direction);
        avorin.SetScale(place.Scale);
        avorin.ResumeSpringBones();
        avorin.PlayAnimation(AnimationType.Idle, blendTime: 0, loop: true);
    }

    static void Step(DressupAvorin avorin, Vector3 to)
    {
        // Recomputed on every step of a run, so that the drawing order follows the avatar as it
        // passes others.
        avorin.Entity.Render.UpdateOrder(IsometricProjection.CalculateOrderInLayer(to));
        avorin.SetPosition(to);
    }

    void PlaceWithin(Vector2 stage, Position[] places) => UpdatePosition(FitIn(places, stage.X, stage.Y), force: true);

    /// <summary>The same places, except for tall hats and wide tails.</summary>
    Position[] FitIn(Position[] places, float side = float.MaxValue, float top = float.MaxValue)
    {
        // Only places that have an avatar enter the fit, but the result is applied to all of them.
        // A limit left at float.MaxValue is in effect none.
        var fit = StageFit.Of([.. places.Zip(avorins, (place, avorin) => (place.Place.Flat(), place.Scale, avorin.Entity.Reach))], side, top);
        return Array.ConvertAll(places, place => place with
        {
            Place = new(fit.Place(place.Place.Flat()), place.Place.Z),
            Scale = place.Scale * fit.Scale,
        });
    }

    Position[] PositionsOf(GachaType type, bool isContainFashionAB = false) =>
        shopPositionProvider.GetPositions(currentSelectedAvorinIndex, type, GetCountTypeFromCountNum(avorins.Count), isContainFashionAB);

    void Send(DressupAvorin avorin, Position place, bool force, Sequence move)
    {
        // Starts from where the avatar is now, so a move that was cut short continues from there.
        var from = avorin.GetPosition();
        var to = place.GetPosition(currentZoom);
        var isThere = Vector3.Distance(from, to) < SamePlace;
        // An avatar that already matches in all three respects is left alone, and its animation
        // isn't restarted.
        if (isThere && avorin.GetDirection() == place.Direction && avorin.GetScale() == place.Scale) return;

        if (force)
        {
            Put(avorin, place, to);
            return;
        }

        move.Join(Tween.Value(this, avorin.GetScale(), place.Scale, place.Time, avorin.SetScale));
        if (isThere)
        {
            // Only direction or scale differs here, so the avatar turns on the spot while the
            // tween above adjusts its scale.
            avorin.SetDirection(place.Direction);
            avorin.PlayAnimation(AnimationType.Turn, blendTime: 0, loop: false);
            return;
        }

        // Faces the way it runs: from X = -1 to X = 2 it looks right. The place's own direction is
        // set only on arrival.
        avorin.SetDirection(to.X > from.X ? AvorinDef.Direction.RIGHT_DOWN : AvorinDef.Direction.LEFT_DOWN);
        avorin.PlayAnimation(AnimationType.Run, MoveBlend, loop: true);
        move.Join(Tween.Value(this, from, to, place.Time, at => Step(avorin, at)).OnDone(() =>
        {
            avorin.PlayAnimation(AnimationType.Idle, MoveBlend, loop: true);
            avorin.SetDirection(place.Direction);
        }));
    }

    void StopMove()
    {
        if (animationSequence is null) return;

        animationSequence.Kill();
        // Cleared before the signal, so that listeners see AnimationPlaying as false. The avatars
        // stay where the killed tweens left them.
        animationSequence = null;
        MoveInterrupted.Raise(Unit.Default);
    }
}
