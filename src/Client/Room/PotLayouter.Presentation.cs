/*
 * Changes how a built room looks without loading its items again: it hides and pops slots, fades
 * the frame, and stills the springs during a fast scroll. Push moves a slot's entry from
 * fixedObjects to pushObjects and Pop moves it back, so whatever works through Find or Objects
 * passes over a pushed item. Setup calls SetupFrameItem for each newly loaded frame, which takes
 * over the view mode remembered here.
 */
namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;

public sealed partial class PotLayouter
{
    const float FrameFadeTime = 0.4f;

    /// <summary>Above this step of the camera the frame's springs would fly about.</summary>
    const float PauseThreshold = 0.6f;

    /// <summary>No camera sees this depth.</summary>
    static readonly Vector3 outOfSight = new(0, 0, -10000);

    /// <summary>
    /// Position is where the item stood when it was pushed, so Pop also restores a place that
    /// differs from the slot's default.
    /// </summary>
    readonly Dictionary<ItemType, (Placed Placed, Vector3 Position)> pushObjects = [];
    readonly PotObjectEmmiter emmiter = new();
    bool viewMode = true;
    /// <summary>
    /// The state OnScroll applied last, so that it touches the springs only when the speed crosses
    /// the threshold.
    /// </summary>
    bool isPauseSpringBone;

    /// <summary>Pushes all slots away, or pops them.</summary>
    public bool Hidden
    {
        get;
        set
        {
            field = value;
            // Push and Pop remove entries from the dictionary being walked, so each loop runs over
            // a copy of its keys.
            if (value) fixedObjects.Keys.ToList().ForEach(Push);
            else pushObjects.Keys.ToList().ForEach(Pop);
        }
    }

    /// <param name="skipStart">Skips the items' opening animations.</param>
    public void DisplayAllItems(bool skipStart)
    {
        foreach (var placed in Objects)
        {
            placed.Node.Active = true;
            if (skipStart && placed.TryGetAnimator(out var animator)) animator.Step((float)animator.Now().Length);
        }
    }

    /// <summary>Takes a slot's item out of the room, but keeps it loaded until <see cref="Pop"/>.</summary>
    public void Push(ItemType type)
    {
        // A slot already pushed is no longer in fixedObjects, so a second push can't overwrite the
        // saved position with outOfSight.
        if (!fixedObjects.TryGetValue(type, out var placed)) return;

        pushObjects.Add(type, (placed, placed.Object.Node.Position));
        fixedObjects.Remove(type);
        placed.Object.Node.Position = outOfSight;
    }

    public void Pop(ItemType type)
    {
        if (!pushObjects.TryGetValue(type, out var pushed)) return;

        fixedObjects.Add(type, pushed.Placed);
        pushObjects.Remove(type);
        pushed.Placed.Object.Node.Position = pushed.Position;
    }

    public void HiddenParticleObject(bool hide)
    {
        foreach (var child in Objects.SelectMany(placed => placed.Node.Children))
            if (child.Name == "particle") child.Active = !hide;
    }

    /// <summary>The frame shows in view mode only.</summary>
    public void SetViewMode(bool view) => SetViewMode(view, FrameFadeTime);

    public void SetViewModeImmediate(bool view) => SetViewMode(view, duration: 0);

    /// <summary>Moves the frame against the camera while that is pulled into its margins.</summary>
    public void UpdateFrameItemPositionWithMargin(Vector3 position, float top, float bottom)
    {
        // Clamps the camera's height, then negates it: with top 3 and bottom -3, a camera at 5
        // puts the frame at -3.
        if (Find(ItemType.Frame)?.Node is { } frame)
            frame.Position = frame.Position with { Y = -Math.Max(bottom, Math.Min(position.Y, top)) };
    }

    public void PopAndFlushItem(ItemType type) => emmiter.Emmit(Find(type)?.Node, RoomSlots.GetItemPopScale(type));

    public void OnScroll(Vector2 scroll)
    {
        // A scroll of (0.3, 0.4) has length 0.5 and leaves the springs on; (0.5, 0.5) has about
        // 0.71 and stops them.
        var fast = scroll.Length() > PauseThreshold;
        if (fast != isPauseSpringBone) PauseDirectly(fast);
        isPauseSpringBone = fast;
    }

    public void OnScrollEnd() => OnScroll(Vector2.Zero);

    /// <summary>
    /// Leaves isPauseSpringBone as it is, so OnScroll changes the springs again only once its own
    /// state flips.
    /// </summary>
    public void PauseDirectly(bool pause)
    {
        foreach (var placed in Objects) placed.SetSpringBonesRatio(pause ? 0 : 1);
    }

    /// <summary>Lets all animations jump to one random moment, for a photo.</summary>
    public void UpdateAnimationsRandom()
    {
        var time = Dice.Next(0f, 10000f);
        foreach (var placed in Objects) placed.UpdateAnimatorTime(time);
    }

    public void ChangeSelfMotionPosition(Vector2 position)
    {
        if (Find(ItemType.SelfMotion) is not { } pet) return;

        pet.Node.Position = new(position, 0);
        // The drawing order follows from the position, so it must be computed after the move.
        pet.SortOrder = IsometricProjection.CalculateOrderInLayer(pet.Node.Position);
    }

    void SetViewMode(bool view, float duration)
    {
        // Stored before the frame is looked up, so that a frame loaded later still gets the right
        // state.
        viewMode = view;
        if (Find(ItemType.Frame)?.Node is not { } frame) return;

        // A timed fade-out leaves the node active, since an inactive one couldn't be seen fading.
        if (view || duration == 0) frame.Active = view;
        PotFrame.Fade(frame, view, duration);
    }

    void SetupFrameItem(PotObject frame)
    {
        frame.Node.SetParent(frameParent);
        // The node was placed under the room's parent before, so its position is reset after the
        // change of parent.
        frame.Node.Position = Vector3.Zero;
        PotFrame.Arrange(frame.Node, viewModeOrthographicSize, safeAreaSize.Top / 100);
        frame.RegistSpringManagers();
        PotFrame.Fade(frame.Node, viewMode, duration: 0);
    }
}
