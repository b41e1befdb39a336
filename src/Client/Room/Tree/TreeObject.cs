namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Status = TreeOverhead.TreeUIStatus;

/// <summary>The room's tree: its fruit, its balloon, and the action that a tap on it offers.</summary>
public sealed class TreeObject : PotObject
{
    const int GrowingFruit = 3, AllFruit = 5;
    const int DropFruitSortOrder = 200;
    const double RainTime = 2.2;

    /// <summary>The camera's zoom in view mode and in play mode, and how far the balloon sinks between them.</summary>
    const float FarZoom = 0.2f, NearZoom = 0.5f, BalloonSink = 1.5f;

    /// <summary>The pauses after which the crown yields to the rain of a watering, and by how much. At the end it stretches.</summary>
    static readonly (double Pause, float Depth)[] drinking = [(1, 0.02f), (0.6, 0.02f), (0.4, -0.035f)];

    const string BareState = "tree_wait", GrownState = "tree_fruit_wait", BearingState = "tree_fruit_wait2";
    const string FallRestState = "fruit_eff_down_none", FallState = "fruit_eff_down_Start", FallFadeState = "fruit_eff_down_play";
    const string PickedState = "fruit_picked";

    readonly List<Animator> fruitGrow = [], fruitDrop = [];

    /// <summary>Parts of the grown fruit that their animation would leave switched off.</summary>
    List<Drawable> fruitGrowMeshs = [];

    Animator? treeAnimator;
    TreeOverhead? overhead;
    SoundHandler? sound;

    /// <summary>What arrived while the tree was hidden.</summary>
    (TreeInfo Info, TreeOwner Owner)? deferred;

    public override void Setup(ItemType itemType, string id, IUpdateRenderOrder renderOrder)
    {
        base.Setup(itemType, id, renderOrder);
        fruitGrow.Clear();
        fruitDrop.Clear();
        if (Node.Find("fruit1") is not { } branches) return;

        for (var number = 1; number <= AllFruit; number++)
        {
            if (branches.Find($"fruit{number}")?.Get<Animator>() is not { } fruit) continue;

            (number <= GrowingFruit ? fruitGrow : fruitDrop).Add(fruit);
            if (number > GrowingFruit) IsometricProjection.SetOrderInLayerInChildren(fruit.Node, LayerName, DropFruitSortOrder);
            fruit.Node.Active = false;
        }
        treeAnimator = Node.Get<Animator>() ?? Node.Find("tree")?.Get<Animator>();
    }

    /// <summary>Gives the tree its balloon, hidden until <see cref="ShowIcon"/>. Without one the tree can't be tapped.</summary>
    public void CreateDecoration(TreeOverhead overheadTemplate, SoundHandler? soundHandler)
    {
        sound = soundHandler;
        overhead = overheadTemplate.Clone(Node);
        overhead.Node.Position = IconPlace;
        overhead.ShowIcon(false);
    }

    /// <summary>Updates the balloon and the fruit; a hidden tree does so when it is shown.</summary>
    public void UpdateStatus(TreeInfo treeInfo, TreeOwner owner)
    {
        deferred = Node.Running ? null : (treeInfo, owner);
        if (deferred is not null) return;

        overhead?.UpdateStatus(treeInfo, owner);
        var hasFruit = treeInfo.FruitsInfo is not null;
        if (hasFruit) HangFruit();
        else ShowFruit(false);
        foreach (var fruit in fruitDrop) fruit.Play(FallRestState);
        SetWaitState(hasFruit ? BearingState : BareState);
    }

    /// <summary>Updates the balloon alone.</summary>
    public void UpdateUIStatus(TreeInfo treeInfo, TreeOwner owner)
    {
        if (deferred is not null) deferred = (treeInfo, owner);
        overhead?.UpdateStatus(treeInfo, owner);
    }

    public TreeAction GetTreeAction() => overhead switch
    {
        null => TreeAction.None,
        { IsWaterNoteGuide: true } => TreeAction.CreateWaterNote,
        { IsHarvestNoteGuide: true } => TreeAction.CreateHarvestNote,
        _ when overhead.IsPeepingHarvestError() => TreeAction.OpenProfile,
        _ when !overhead.IsIconActive() => TreeAction.Peeping,
        { Status: Status.WaterMyself or Status.WaterOther or Status.WaterLast } => TreeAction.Water,
        { Status: Status.HarvestMyself or Status.HarvestOther } => TreeAction.Harvest,
        { Status: Status.Zorido } => TreeAction.OwnerBonus,
        { Status: Status.HarvestErrorOther } => TreeAction.OpenProfile,
        _ => TreeAction.None,
    };

    /// <summary>Which kind of note fits the tree now.</summary>
    public TreeAction GetTreeStatus() =>
        overhead is { IsHarvestNoteGuide: true } or { Status: Status.HarvestMyself } ? TreeAction.Harvest : TreeAction.Water;

    public override bool IsHit(Camera camera, Vector2 screenPoint) =>
        overhead is not null && (base.IsHit(camera, screenPoint) || overhead.IsHit(camera, screenPoint));

    public Vector3 GetIconPosition() => (overhead?.Node ?? Node).WorldPosition;

    public Vector3 GetIconTop() => overhead?.GetTop() ?? Node.WorldPosition;

    public bool IsIconActive() => overhead?.IsIconActive() ?? false;

    public void ShowIcon(bool show) => overhead?.ShowIcon(show);

    public void HideIcon(bool hide) => overhead?.HideIcon(hide);

    public void TapIcon() => overhead?.TapIcon();

    public void PauseIcon(float duration, bool showTap)
    {
        if (showTap) TapIcon();
        overhead?.PauseIcon(duration);
    }

    public void PeepIcon() => overhead?.PeepIcon();

    public void PeepIconIfStatusIs(params ReadOnlySpan<Status> statuses)
    {
        foreach (var status in statuses)
        {
            if (status != overhead?.Status) continue;
            PeepIcon();
            return;
        }
    }

    /// <summary>Seen from close by the crown fills the screen, so the balloon sinks into it, out from under the header.</summary>
    public void OnZoom(float zoomScale)
    {
        var closeness = Math.Clamp((zoomScale - FarZoom) / (NearZoom - FarZoom), 0, 1);
        overhead?.Node.Position = IconPlace - Vector3.UnitY * (closeness * BalloonSink);
        overhead?.OnZoom(zoomScale);
    }

    public void ShowWaterNoteGuide() => overhead?.ShowWaterNoteGuide();

    public void ShowHarvestNoteGuide() => overhead?.ShowHarvestNoteGuide();

    public void CloseWaterNoteGuide() => overhead?.CloseWaterNoteGuide();

    public void CloseHarvestNoteGuide() => overhead?.CloseHarvestNoteGuide();

    public void DeactiveNoteGuide() => overhead?.DeactiveNoteGuide();

    /// <summary>The crown bobs under the rain of a watering.</summary>
    public void Drink() => DrinkAsync().Forget(Gone);

    public void GrowFruit() => GrowFruitAsync().Forget(Gone);

    /// <summary>The last watering brings the fruit after its rain. Ends when they are full-grown.</summary>
    public async Task BearFruitAsync()
    {
        await Wait.Seconds(RainTime, Gone);
        await GrowFruitAsync();
    }

    /// <summary>Without animation or sound.</summary>
    public void GrowFruitForce()
    {
        HangFruit();
        SetWaitState(GrownState);
    }

    public void HideFruit()
    {
        ShowFruit(false);
        SetWaitState(BareState);
    }

    /// <summary>The harvest: two fall, and the hanging ones go with them.</summary>
    public void DropAndFadeFruit() => DropAndFadeFruitAsync().Forget(Gone);

    public void DropFruit()
    {
        foreach (var fruit in fruitDrop)
        {
            fruit.Node.Active = true;
            fruit.Speed = 1;
            fruit.Play(FallState);
        }
    }

    public void FadeFruit()
    {
        foreach (var fruit in fruitDrop) fruit.Play(FallFadeState);
    }

    /// <summary>Freezes a harvest for a photo, with the fruit at a share of their fall.</summary>
    public void HarvestPause(float normalizeTime)
    {
        GrowFruitForce();
        DropFruit();
        foreach (var fruit in fruitDrop)
        {
            fruit.Play(FallState, normalizeTime);
            fruit.Speed = 0;
        }
    }

    public override void UpdateAnimatorTime(float time)
    {
        if (treeAnimator is not null) UpdateAnimator(treeAnimator, time);
    }

    protected override void OnEnable()
    {
        if (deferred is var (info, owner)) UpdateStatus(info, owner);
    }

    protected override void OnLate()
    {
        foreach (var part in fruitGrowMeshs) part.Enabled = true;
    }

    async Task DrinkAsync()
    {
        foreach (var (pause, depth) in drinking)
        {
            await Wait.Seconds(pause, Gone);
            Bob(depth);
        }
    }

    /// <summary>The crown and its fruit sink by a share of their height and spring back.</summary>
    void Bob(float depth)
    {
        foreach (var name in (string[])["crown", "fruit1"])
        {
            if (Node.Find(name) is not { } part) continue;

            Tween.Kill(part);
            _ = new Sequence(part)
                .Then(part.TweenScale(new(1 + depth / 2, 1 - depth, 1), 0.12))
                .Then(part.TweenScale(Vector3.One, 0.7).Ease(Ease.OutElastic));
        }
    }

    async Task GrowFruitAsync()
    {
        ShowFruit(true);  // each starts with its growing
        SetWaitState(GrownState);
        Play(SeType.FruitGrow);
        await Wait.Frames(1, Gone);
        fruitGrowMeshs = [.. fruitGrow.SelectMany(fruit => fruit.Node.Below<Drawable>(sleeping: true)).Where(part => !part.Enabled)];
        await Wait.Seconds(0.333 - Time.Delta, Gone);
        Play(SeType.FruitGrow);
        await Wait.Seconds(0.25, Gone);
        Play(SeType.FruitGrow);
    }

    async Task DropAndFadeFruitAsync()
    {
        DropFruit();
        Bob(0.04f);
        await Wait.Seconds(0.333, Gone);
        Play(SeType.FruitFall);
        await Wait.Seconds(0.5, Gone);
        FadeFruit();
        foreach (var fruit in fruitGrow) fruit.Play(PickedState);
        await Wait.Seconds(0.5, Gone);
        HideFruit();
    }

    void ShowFruit(bool show)
    {
        foreach (var fruit in fruitGrow) fruit.Node.Active = show;
    }

    void HangFruit()
    {
        ShowFruit(true);
        foreach (var (index, fruit) in fruitGrow.Index()) fruit.Play($"fruit_eff{index + 1}_wait", from: (float)index / GrowingFruit);
    }

    /// <summary>
    /// Trees with animations of their own are left to them. The new loop goes on where the old one was, or the crown would jerk.
    /// </summary>
    void SetWaitState(string state)
    {
        if (treeAnimator?.Now() is { Name: BareState or GrownState or BearingState } now)
            treeAnimator.Play(state, (float)(now.Progress % 1));
    }

    void Play(SeType effect) => sound?.PlaySystemSe(effect.ToName());
}
