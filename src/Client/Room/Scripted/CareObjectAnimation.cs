/*
 * Plays the care scene of a bed, toilet or bath, and poses avatars in the same items for a photo.
 * Play looks up the item's Care entry, then runs jump, landing inside, the care animation, jump
 * and landing in the room, with the item's animator moving in step. GetIn records a Seat for each
 * avatar and GetOut uses those seats to put them back, so the two belong together around the
 * scene. PlayPause shares the lookup, the depths and GetIn, but freezes the result and leaves the
 * avatars seated.
 */
namespace Varnel.Ostrel.Room;

using System.Diagnostics.CodeAnalysis;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using static Varnel.Ostrel.Avatar.AvorinDef;

/// <summary>One or two avatars sleep, bathe or use the toilet: they jump into the item, act along with it, and jump out again.</summary>
public sealed class CareObjectAnimation(IReadOnlyList<Avorin> avorins, AnimationWaiter animationWaiter, ISoundPlayer? soundPlayer)
    : IDisposable
{
    const double ToiletDoorTime = 2.8;

    /// <summary>
    /// The second avatar is a little nearer, so that the two don't weave through each other, yet so little that its pigtails stay
    /// behind the other's face.
    /// </summary>
    static readonly Dictionary<ItemType, Care> cares = new()
    {
        [ItemType.Bed] = new([AnimationType.BedPlay, AnimationType.BedPlay], [-0.5f, -0.55f], [AvorinItemType.ACCESSORY]),
        [ItemType.Toilet] = new([AnimationType.ToiletPlayA, AnimationType.ToiletPlayB], [0, 0], []),
        [ItemType.Bath] = new([AnimationType.BathPlayA, AnimationType.BathPlayB], [0, -0.05f],
        [
            AvorinItemType.ONE_PIECE, AvorinItemType.TOPS, AvorinItemType.BOTTOMS, AvorinItemType.SHOES,
            AvorinItemType.OUTER, AvorinItemType.INNER, AvorinItemType.UNDERWEAR, AvorinItemType.ACCESSORY,
        ]),
    };

    /// <summary>
    /// GetIn appends and GetOut empties. PlayPause only appends, so its seats stay listed after the
    /// photo.
    /// </summary>
    readonly List<Seat> seats = [];
    /// <summary>
    /// The pending second door sound; null until a toilet scene with a sound player has begun.
    /// </summary>
    IDisposable? doorSound;

    /// <param name="onFinish">Also runs after a failure, with the avatars back in the room.</param>
    public void Play(IPotObject potObject, Action? onFinish) =>
        PlayAsync(potObject, CareOf(potObject), onFinish).Forget(ActionComponent.Lifetime(avorins));

    /// <summary>Poses the avatars in the item for a photo, frozen at a share of their animation.</summary>
    public async Task PlayPause(IPotObject potObject, IReadOnlyList<Clip?> facialAnims, float normalizeTime)
    {
        // The lookup comes first, so an unsupported item throws before any avatar or anchor is
        // touched.
        var care = CareOf(potObject);
        OverrideAttachPosZ(potObject, care.Depths);
        GetIn(potObject, care);
        foreach (var (index, avorin) in avorins.Index())
        {
            // An avatar whose clip comes back null is seated but not posed. The facial list is
            // read at the avatar's own index, so it must reach as far as the avatars.
            if (await animationWaiter.LoadAsync(avorin.Animation.GetAnimationPath(care.Animations[index]), "").FirstAsync() is { } clip)
                avorin.Animation.PlayPause(clip, facialAnims[index], normalizeTime);
        }
        if (potObject.ItemType == ItemType.Bath) SetDecorationItem(AvorinDecorationType.Bubble, visible: true);
        if (potObject.Node.Get<Animator>() is not { } animator) return;

        animator.Play("play", normalizeTime);
        // Speed 0 holds the item at the share just set, and it stays at 0 until StopPause sets it
        // back to 1.
        animator.Speed = 0;
        await Wait.Frames(1);
    }

    /// <summary>Lets the item move again. The photo's avatars stay in it.</summary>
    public static void StopPause(IPotObject potObject)
    {
        if (potObject.Node.Get<Animator>() is not { } animator) return;

        animator.Play("wait");
        animator.Speed = 1;
    }

    /// <summary>
    /// Cancels only the delayed door sound; a running scene goes on.
    /// </summary>
    public void Dispose() => doorSound?.Dispose();

    /// <summary>
    /// Play evaluates this before PlayAsync starts, so an unsupported type throws straight to the
    /// caller and onFinish doesn't run.
    /// </summary>
    static Care CareOf(IPotObject item) =>
        cares.GetValueOrDefault(item.ItemType) ?? throw new NotSupportedException($"Avatars can't be cared for in a {item.ItemType}");

    async Task PlayAsync(IPotObject item, Care care, Action? onFinish)
    {
        var animator = item.Node.Get<Animator>();
        OverrideAttachPosZ(item, care.Depths);
        try
        {
            // The jump and landing are loaded along with the care animations before anything
            // moves, so that no phase has to wait for a load midway.
            await PreloadAsync([.. care.Animations, AnimationType.CareJump, AnimationType.CareLanding]);
            animator?.Play("wait");
            await ActionComponent.PlayAnimationTogether(avorins, AnimationType.CareJump);
            await PlayInsideAsync(item, care, animator);
            await ActionComponent.PlayAnimationTogether(avorins, AnimationType.CareLanding);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // Hands the failure to Forget instead of rethrowing, so the cleanup below still runs.
            // A cancellation isn't caught and skips both the cleanup and onFinish.
            Task.FromException(failure).Forget();
        }
        EndOverride(item);
        onFinish?.Invoke();
    }

    async Task PlayInsideAsync(IPotObject item, Care care, Animator? animator)
    {
        // The second avatar waits outside the toilet.
        var inside = item.ItemType == ItemType.Toilet ? [avorins[0]] : avorins;
        // GetIn lies within the try because it can fail halfway: if the second place is missing,
        // the first avatar is already seated and the finally block must bring it back.
        try
        {
            GetIn(item, care);
            Dress(item.ItemType, inside: true);
            animator?.Play("in");
            await ActionComponent.PlayAnimationTogether(avorins, AnimationType.CareLanding);

            PlaySounds(item.ItemType);
            animator?.Play("play");
            // GetIn seats both avatars even at the toilet; only the particles are limited to those
            // inside.
            foreach (var avorin in inside) avorin.ToggleItemParticles(false);
            await ActionComponent.PlayAnimationTogether(avorins, care.Animations);

            animator?.Play("out");
            foreach (var avorin in inside) avorin.ToggleItemParticles(true);
            await ActionComponent.PlayAnimationTogether(avorins, AnimationType.CareJump);
        }
        finally
        {
            // Once the avatars are destroyed there is nothing to put back, and GetOut would work
            // on dead nodes. The item outlives them, so its animator is reset either way.
            if (!ActionComponent.Lifetime(avorins).IsCancellationRequested) GetOut(item, care);
            animator?.Play("wait");
        }
    }

    Task PreloadAsync(AnimationType[] animations) =>
        animationWaiter.PreloadAsync(avorins.SelectMany(avorin => avorin.Animation.GetAnimationPaths(animations)));

    void GetIn(IPotObject item, Care care)
    {
        foreach (var (index, avorin) in avorins.Index())
        {
            var name = ActionComponent.AnchorName(index);
            var anchor = item.Node.Find(name) ?? throw new InvalidDataException($"{item.ItemId} has no place {name}");
            // The seat reads the avatar's parent and sort order as it is created, then moves it,
            // so the anchor must be found first.
            seats.Add(new(avorin, anchor, item.SortOrder));
            avorin.HideEquipLockItems(true, care.TakenOff);
            avorin.SetDirection(index == 0 ? Direction.RIGHT_DOWN : Direction.LEFT_DOWN);
        }
    }

    void GetOut(IPotObject item, Care care)
    {
        Dress(item.ItemType, inside: false);
        foreach (var seat in seats)
        {
            seat.Avorin.HideEquipLockItems(false, care.TakenOff);
            seat.Leave();
        }
        seats.Clear();
        // Left and right are judged by world position, so this must follow the loop that returns
        // the avatars to the room. A lone avatar is both, and ends up facing LEFT_DOWN.
        ActionComponent.GetLeftAvorin(avorins).SetDirection(Direction.RIGHT_DOWN);
        ActionComponent.GetRightAvorin(avorins).SetDirection(Direction.LEFT_DOWN);
    }

    /// <summary>Foam takes the place of dust in the bath, and what an avatar carries doesn't fit into the toilet.</summary>
    void Dress(ItemType type, bool inside)
    {
        if (type == ItemType.Toilet) avorins[0].Animation.PersonalityObjectEnable = !inside;
        if (type != ItemType.Bath) return;

        // Dust is hidden on the way in and not shown again on the way out, whereas the bubbles
        // come and go with the bath.
        if (inside) SetDecorationItem(AvorinDecorationType.Dust, visible: false);
        SetDecorationItem(AvorinDecorationType.Bubble, inside);
    }

    void SetDecorationItem(AvorinDecorationType type, bool visible)
    {
        foreach (var avorin in avorins) AvorinCreator.SetDecoration(avorin, type, visible);
    }

    void PlaySounds(ItemType type)
    {
        if (soundPlayer is null) return;

        switch (type)
        {
            case ItemType.Bed:
                soundPlayer.PlayJingle(JingleType.Sleep.ToName());
                soundPlayer.PlayVoice(VoiceType.Sleep.ToName());
                break;
            case ItemType.Bath:
                soundPlayer.PlayCharacterSe(SeType.Shower.ToName());
                soundPlayer.PlayVoice(VoiceType.Shower.ToName());
                break;
            case ItemType.Toilet:
                soundPlayer.PlayCharacterSe(SeType.ToiletDoor1.ToName());
                // The scene doesn't wait for this timer; it ends with the avatars' lifetime or
                // through Dispose.
                doorSound = Observable.Timer(TimeSpan.FromSeconds(ToiletDoorTime), ActionComponent.Lifetime(avorins))
                    .Subscribe(_ => soundPlayer.PlayCharacterSe(SeType.ToiletDoor2.ToName()));
                break;
        }
    }

    /// <summary>
    /// Walks the depths, not the avatars, so both places are set even for one avatar. In the bed,
    /// Avorin1 is held at -0.5 and Avorin2 at -0.55, while X and Y still follow the animation. A
    /// missing place is skipped here; GetIn throws if an avatar needs it.
    /// </summary>
    static void OverrideAttachPosZ(IPotObject item, float[] depths)
    {
        foreach (var (index, depth) in depths.Index())
        {
            if (!TryGetOverrideTransform(item, index, out var anchor)) continue;
            anchor.SetPositionZ(depth);
            anchor.Active = true;
        }
    }

    static void EndOverride(IPotObject item)
    {
        // The components stay on their nodes, merely inactive, for the next scene to reuse.
        foreach (var anchor in item.Node.Below<OverrideTransform>(sleeping: true)) anchor.Active = false;
    }

    static bool TryGetOverrideTransform(IPotObject item, int index, [NotNullWhen(true)] out OverrideTransform? anchor)
    {
        var node = item.Node.Find(ActionComponent.AnchorName(index));
        // An existing component is taken before a new one is added, so repeated scenes don't pile
        // them up. The result is null when the item has no node of that name.
        anchor = node?.Get<OverrideTransform>() ?? node?.Add<OverrideTransform>();
        return anchor is not null;
    }

    /// <summary>Animations and depths are those of the first and the second avatar.</summary>
    sealed record Care(AnimationType[] Animations, float[] Depths, AvorinItemType[] TakenOff);
}
