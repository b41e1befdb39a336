namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using static Varnel.Ostrel.Avatar.AvorinDef;

/// <summary>
/// Avatars play with a piece of furniture: its timeline moves the piece, while they play the clips of their tracks on its places.
/// </summary>
/// <param name="avorins">Are reordered in place by an item whose places are taken at random.</param>
/// <param name="enableAvatarSwitch">Lets the layout editor lock its switch for the avatars while they play.</param>
public sealed class TimelineObjectAnimation(Avorin[] avorins, Action<bool>? enableAvatarSwitch = null)
{
    /// <summary>Shares of the timeline and of the jump at which the hurried forms begin.</summary>
    const float ForcedPlayStart = 0.3f, ForcedJumpStart = 0.9f;

    readonly List<Taken> taken = [];
    IPotObject? current;
    TimelineService? timeline;
    bool stoppable, handsEmpty;
    Task? stopping;

    /// <summary>Empty while nothing plays.</summary>
    public string CurrentItemId => current?.ItemId ?? "";

    public ItemType CurrentType => current?.ItemType ?? ItemType.None;

    CancellationToken Gone => ActionComponent.Lifetime(avorins);

    /// <summary>Nothing happens with an item that has no timeline.</summary>
    /// <param name="onFinish">Also runs after a failure, but not when <see cref="StopAsync"/> ends the play.</param>
    public void Play(IPotObject potObject, bool longPlay, Action? onFinish)
    {
        if (potObject.IsTimelineObject()) enableAvatarSwitch?.Invoke(false);
        PlayAsync(potObject, longPlay, jumpIn: true, onFinish).Forget(Gone);
    }

    /// <summary>The short form at once, without the jump.</summary>
    public void PlayForce(IPotObject potObject, Action? onFinish) =>
        PlayAsync(potObject, longPlay: false, jumpIn: false, onFinish).Forget(Gone);

    /// <summary>Ends when the avatars are back in the room. Of two stops that overlap, only the first runs its callback.</summary>
    public async Task StopAsync(bool force, Action? onFinish = null)
    {
        if (timeline is null) return;

        await Wait.Until(() => stoppable, Gone);
        if (timeline is not { } service) return;
        if (stopping is not null)
        {
            await stopping;
            return;
        }

        try
        {
            await (stopping = JumpOutAsync(service, force));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Task.FromException(failure).Forget();
        }
        current = null;
        timeline = null;
        stopping = null;
        enableAvatarSwitch?.Invoke(true);
        onFinish?.Invoke();
    }

    /// <summary>Poses the avatars for a photo, and gives the share of the timeline at which they are frozen.</summary>
    public float PlayPause(
        IPotObject? potObject, TimelineService? service, TimelineServiceParameter? parameter, IReadOnlyList<Clip?> subClip)
    {
        if (potObject is null || service is null) return 0;

        EmptyHands(true);
        service.SetActiveLongGroup(true);
        SetPosition(potObject, service, parameter);
        var time = service.GetValidNormalizeValue();
        foreach (var (index, avorin) in avorins.Index())
        {
            if (service.GetTimelineAnimationClips(ActionComponent.AnchorName(index)).FirstOrDefault() is { } clip)
                avorin.Animation.PlayPause(clip, subClip[index], time);
        }
        service.PlayPause(time);
        return time;
    }

    public void StopPause(IPotObject potObject)
    {
        if (!potObject.TryGetTimelineObject(out var service)) return;

        PutBack();
        service.Stop();
        if (potObject.Node.Get<Animator>() is { } animator && animator.Now() is { Progress: < 1 } now) animator.Play(now.Name, from: 1);
    }

    async Task PlayAsync(IPotObject item, bool longPlay, bool jumpIn, Action? onFinish)
    {
        if (!item.TryGetTimelineObject(out var service)) return;

        current = item;
        timeline = service;
        stoppable = false;
        try
        {
            service.SetActiveLongGroup(longPlay);
            EmptyHands(true);
            if (jumpIn) await ActionComponent.PlayAnimationTogether(avorins, AnimationType.CareJump);
            SetPosition(item, service, item.TryGetTimelineObjectParameter(out var parameter) ? parameter : null);
            if (jumpIn) await ActionComponent.PlayAnimationTogether(avorins, AnimationType.CareLanding);
            await PlayTimelineAsync(service, jumpIn ? 0 : ForcedPlayStart);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Task.FromException(failure).Forget();
        }
        stoppable = true;
        if (stopping is null) await StopAsync(force: false, onFinish);
    }

    Task PlayTimelineAsync(TimelineService service, float start)
    {
        foreach (var (index, avorin) in avorins.Index())
        {
            avorin.Animation.SetObjectRepository(service);
            var clips = service.GetTimelineAnimationClips(ActionComponent.AnchorName(index));
            avorin.Animation.Play([.. clips], subClip: null, ActionComponent.BlendTime);
            avorin.Animation.SetNormalizeTime(start);
        }
        stoppable = true;
        return service.PlayAsync(start).WaitAsync(Gone);
    }

    async Task JumpOutAsync(TimelineService service, bool force)
    {
        try
        {
            if (service.Live() is not null)
            {
                service.Unbind(ActionComponent.AnchorName(0));
                service.Unbind(ActionComponent.AnchorName(1));
                service.Stop();
            }
            await ActionComponent.PlayAnimationTogether(avorins, AnimationType.CareJump, force ? ForcedJumpStart : 0);
        }
        finally
        {
            if (!Gone.IsCancellationRequested) PutBack();
        }
        await ActionComponent.PlayAnimationTogether(avorins, AnimationType.CareLanding);
    }

    /// <summary>A mirrored place would mirror the avatar's drawing too; the avatar turns instead.</summary>
    void SetPosition(IPotObject item, TimelineService service, TimelineServiceParameter? parameter)
    {
        if (parameter is { IsRandomPosition: true } && Dice.Next(0, avorins.Length) > 0) Array.Reverse(avorins);
        foreach (var (index, avorin) in avorins.Index())
        {
            var name = ActionComponent.AnchorName(index);
            var anchor = service.FindTransform(name) ?? throw new InvalidDataException($"{item.ItemId} has no place {name}");
            var scale = anchor.Scale;
            var direction = avorin.GetDirection();
            avorin.SetSafeActive(false);
            anchor.Scale = scale with { X = Math.Abs(scale.X) };
            avorin.SetDirection(scale.X < 0 ? Direction.RIGHT_DOWN : Direction.LEFT_DOWN);
            taken.Add(new(new(avorin, anchor, item.SortOrder), anchor, scale, direction));
            avorin.SetSafeActive(true);
        }
    }

    void PutBack()
    {
        foreach (var (seat, anchor, scale, direction) in taken)
        {
            seat.Leave();
            seat.Avorin.SetDirection(direction);
            seat.Avorin.Animation.SetObjectRepository(null);
            anchor.Scale = scale;
        }
        taken.Clear();
        EmptyHands(false);
    }

    void EmptyHands(bool empty)
    {
        if (handsEmpty == empty) return;

        handsEmpty = empty;
        foreach (var avorin in avorins)
        {
            avorin.Render.HideEffectItems(empty);
            avorin.Render.HideHandItems(empty);
        }
    }

    /// <summary>A place with an avatar on it, and how both were before.</summary>
    readonly record struct Taken(Seat Seat, Node Anchor, Vector3 AnchorScale, Direction Direction);
}
