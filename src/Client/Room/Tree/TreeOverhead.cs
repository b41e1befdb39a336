/*
 * Decides which balloon hangs over a tree and whether a tap there can do anything. UpdateStatus
 * turns the tree's data and its owner into Status and iconActive, and UpdateBalloons then opens
 * the balloon of that Status, if the flags for showing, hiding and pausing allow it. A tree that
 * invites no action keeps its balloon shut, and PeepIcon opens it for a moment instead. A note
 * guide is a second, separate choice held in noteGuide. UpdateIconShow clears it, so a guide must
 * be shown after the status has been set.
 */
namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;

/// <summary>The balloons over a tree. One of them shows what a tap on the tree would do.</summary>
public sealed class TreeOverhead : Component
{
    const float PhysiologyIconScale = 0.02f;
    const double PeepTime = 3.5, NoteCloseTime = 0.5;

    [FromTemplate] List<BalloonData> balloons = [];
    [FromTemplate] Label[] fruitTimers = [];

    /// <summary>Takes the taps while no balloon is open.</summary>
    [FromTemplate] RectHolder peepRect = null!;

    /// <summary>
    /// The usual balloon opens only with iconActive and iconShow true and iconHide and iconPaused
    /// false. Each flag has its own source, so ending a pause can't undo the player's hiding.
    /// </summary>
    bool iconActive, iconShow = true, iconHide, iconPaused, peeping;

    /// <summary>The open balloon that offers to write a note, and takes the tree's tap.</summary>
    TreeUIStatus noteGuide;
    SerialDisposable? fruitClock;

    public enum TreeUIStatus
    {
        /// <summary>
        /// GetUIStatusByInfo yields neither None nor the two Create values. None is the state
        /// before the first update and the rest value of noteGuide, and the Create values only name
        /// guides.
        /// </summary>
        None, WaterMyself, WaterOther, WaterLast, WaterLastError, HarvestMyself, HarvestOther, Zorido,
        WaterErrorMyself, WaterErrorOther, HarvestErrorFriend, HarvestErrorOther, CreateWaterNote, CreateHarvestNote,
    }

    public TreeUIStatus Status { get; private set; }
    public bool IsWaterNoteGuide => noteGuide == TreeUIStatus.CreateWaterNote;
    public bool IsHarvestNoteGuide => noteGuide == TreeUIStatus.CreateHarvestNote;

    /// <summary>
    /// The order of the arms matters. On the player's own tree a reward goes before fruit, and
    /// fruit before water. The last watering has its own status: with MaxWater 10, a CurrentWater
    /// of 8 gives WaterMyself and 9 gives WaterLast. A friend's tree without fruit falls through to
    /// the last arm, like a stranger's.
    /// </summary>
    public static TreeUIStatus GetUIStatusByInfo(TreeInfo tree, TreeOwner owner) => (owner, tree.FruitsInfo) switch
    {
        (TreeOwner.Myself, _) when tree.ExistsReward => TreeUIStatus.Zorido,
        (TreeOwner.Myself, not null) => TreeUIStatus.HarvestMyself,
        (TreeOwner.Myself, _) when tree.CurrentWater < tree.MaxWater - 1 =>
            tree.Waterable ? TreeUIStatus.WaterMyself : TreeUIStatus.WaterErrorMyself,
        (TreeOwner.Myself, _) => tree.Waterable ? TreeUIStatus.WaterLast : TreeUIStatus.WaterLastError,
        (TreeOwner.Friend, { } fruit) => fruit.Harvestable ? TreeUIStatus.HarvestOther : TreeUIStatus.HarvestErrorFriend,
        (_, not null) => tree.Waterable ? TreeUIStatus.WaterOther : TreeUIStatus.HarvestErrorOther,
        _ => tree.Waterable ? TreeUIStatus.WaterOther : TreeUIStatus.WaterErrorOther,
    };

    /// <summary>Whether the tree invites an action now.</summary>
    public static bool GetActiveByInfo(TreeInfo tree, TreeOwner owner) => tree.FruitsInfo switch
    {
        null => tree.ExistsReward || tree.Waterable,
        var fruit => owner == TreeOwner.Other ? tree.Waterable : fruit.Harvestable,
    };

    /// <summary>Of the present balloon.</summary>
    public Vector3 GetTop() => Node.ToWorld(Vector3.UnitY * (Find(Status)?.Height ?? 0));

    public bool IsIconActive() => iconActive;

    /// <summary>
    /// For the length of a peep, a tap on a stranger's fruit tree leads to the owner's profile, and
    /// TreeObject asks this before it looks at iconActive.
    /// </summary>
    public bool IsPeepingHarvestError() => peeping && Status == TreeUIStatus.HarvestErrorOther;

    public void UpdateStatus(TreeInfo treeInfo, TreeOwner owner)
    {
        iconActive = GetActiveByInfo(treeInfo, owner);
        Status = GetUIStatusByInfo(treeInfo, owner);
        // Without fruit the end time is 0, which stops a clock left from earlier fruit.
        RunFruitTimer(treeInfo.FruitsInfo?.ExpireTime ?? 0);
        UpdateIconShow();
        // The check of MaxWater keeps the division from zero, and the pattern matches only a
        // balloon with exactly one gauge. 7 of 10 waterings fill it to 0.7.
        if (treeInfo.MaxWater > 0 && Find(Status)?.Node.Below<GaugeBar>(sleeping: true) is [var gauge])
            gauge.SetValue((float)treeInfo.CurrentWater / treeInfo.MaxWater, isInstant: true, round: 0);
    }

    /// <summary>
    /// The peep area counts only while no action is offered. Once the player has hidden the icons
    /// nothing here is hit, though the tree's own shape may still be.
    /// </summary>
    public bool IsHit(Camera camera, Vector2 screenPoint) => Node.Active && !iconHide
        && ((!iconActive && peepRect.IsHit(camera, screenPoint)) || balloons.Exists(data => data.Balloon.IsHit(camera, screenPoint)));

    public void TapIcon()
    {
        if (Find(Status) is { IsIdle: true } balloon) balloon.Tap();
    }

    /// <summary>Shows for a moment why nothing can be done.</summary>
    public void PeepIcon()
    {
        if (!iconActive && Find(Status) is { IsHidden: true } balloon) PeepAsync(balloon).Forget(Gone);
    }

    public void PauseIcon(float duration)
    {
        // A pause asked for during another is dropped and doesn't lengthen it: 5 seconds asked for
        // one second into a pause of 2 still end at 2.
        if (!iconPaused) PauseAsync(duration).Forget(Gone);
    }

    /// <summary>The room's switch; <see cref="HideIcon"/> is the player's.</summary>
    public void ShowIcon(bool show)
    {
        iconShow = show;
        UpdateIconShow();
    }

    public void HideIcon(bool hide)
    {
        // Goes straight to UpdateBalloons, since UpdateIconShow would also end an open note guide.
        iconHide = hide;
        UpdateBalloons();
    }

    public void ShowWaterNoteGuide() => ShowNoteGuide(TreeUIStatus.CreateWaterNote);

    public void ShowHarvestNoteGuide() => ShowNoteGuide(TreeUIStatus.CreateHarvestNote);

    public void CloseWaterNoteGuide() => CloseNoteGuideAsync(TreeUIStatus.CreateWaterNote).Forget(Gone);

    public void CloseHarvestNoteGuide() => CloseNoteGuideAsync(TreeUIStatus.CreateHarvestNote).Forget(Gone);

    public void DeactiveNoteGuide() => noteGuide = TreeUIStatus.None;

    /// <summary>The balloons shrink towards their common tip as the camera comes closer.</summary>
    public void OnZoom(float zoomScale)
    {
        // From zoom 0.2 the factor falls from 0.8 and stops at 0.43, reached near zoom 0.46. So
        // the scale runs from 0.016 down to 0.0086.
        var scale = (0.8f - Math.Clamp((zoomScale - 0.2f) * 1.4f, 0, 0.37f)) * PhysiologyIconScale;
        Node.Scale = new(scale, scale, Node.Scale.Z);
    }

    /// <summary>Opens at most one balloon, and closes the note guides.</summary>
    public void UpdateIconShow()
    {
        // While the node isn't running the new status is only stored, and OnEnable opens its
        // balloon later.
        if (!Node.Running) return;

        DeactiveNoteGuide();
        UpdateBalloons();
    }

    protected override void OnEnable() => UpdateIconShow();

    void UpdateBalloons()
    {
        foreach (var data in balloons)
        {
            var isGuide = data.Status == noteGuide;
            data.Balloon.Show(!iconHide && (isGuide || (iconShow && iconActive && !iconPaused && data.Status == Status)));
            data.Balloon.SetPossible(isGuide || iconActive);
        }
    }

    Balloon? Find(TreeUIStatus status) => balloons.Find(data => data.Status == status)?.Balloon;

    void RunFruitTimer(long endTime)
    {
        // Clearing the slot ends the former subscription, so two clocks never write to the same
        // labels.
        fruitClock?.Disposable = null;
        if (endTime <= 0) return;

        fruitClock ??= new SerialDisposable().AddTo(this);
        fruitClock.Disposable = TimeUtility.GetSecondsUpdateObservable().Subscribe(_ => ShowTimeLeft());
        // Fills the labels now, as the subscription would leave the old text until its next tick.
        if (TimeUtility.IsValid) ShowTimeLeft();

        void ShowTimeLeft()
        {
            var left = TimeExtention.FormatTimeUntil(endTime);
            foreach (var timer in fruitTimers) timer.Text = left;
        }
    }

    async Task PeepAsync(Balloon balloon)
    {
        balloon.Peep();
        peeping = true;
        await Wait.Seconds(PeepTime, Gone);
        peeping = false;
    }

    async Task PauseAsync(float seconds)
    {
        // Both calls of UpdateIconShow also drop the note guide, so one opened during the pause
        // closes at its end.
        iconPaused = true;
        UpdateIconShow();
        await Wait.Seconds(seconds, Gone);
        iconPaused = false;
        UpdateIconShow();
    }

    /// <summary>It comes also while the player has put the other balloons away.</summary>
    void ShowNoteGuide(TreeUIStatus guide)
    {
        if (Find(guide) is not { } balloon) return;

        // Set before the balloon opens, so that a later UpdateBalloons keeps it open and
        // TreeObject reads the tap as a wish to write a note.
        noteGuide = guide;
        balloon.SetPossible(true);
        balloon.Show(true);
    }

    async Task CloseNoteGuideAsync(TreeUIStatus guide)
    {
        if (Find(guide) is { } balloon)
        {
            balloon.Tap();
            await Wait.Seconds(NoteCloseTime, Gone);
            balloon.Show(false);
        }
        // Another guide may have opened during the wait, and it must keep its taps.
        if (noteGuide == guide) DeactiveNoteGuide();
    }

    sealed class BalloonData
    {
        [FromTemplate] public TreeUIStatus Status { get; init; }
        [FromTemplate] public Balloon Balloon { get; init; } = null!;
    }
}
