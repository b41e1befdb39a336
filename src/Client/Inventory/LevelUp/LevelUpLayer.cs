namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Celebrates a new level with both avatars, then presents its rewards one by one. A tap skips ahead, from the last it closes.</summary>
[Screen(SubLayerType.LevelUp, LayerType.Front, LayerStyle.Popup)]
public sealed class LevelUpLayer : AbstractSubLayer
{
    /// <summary>Each step is shown for this long, so that a hasty finger doesn't skip it unseen. An earlier tap counts then.</summary>
    const double UnskippableSeconds = 1;

    /// <summary>So far has the level's panel played when the avatars set off, to be gone before the first reward.</summary>
    const float LeavingProgress = 0.5f;

    [FromTemplate] Color curtainColor;
    [FromTemplate] Animator levelupObj = null!;
    [FromTemplate] Animator itemgetObj = null!;
    [FromTemplate] CheeringAvatars avatars = null!;
    [FromTemplate] ItemCard card = null!;

    /// <summary>The ones first.</summary>
    [FromTemplate] Image[] digits = [];
    [FromTemplate] NumberSpriteHolder numberSprites = null!;
    [FromTemplate] Node tapHint = null!;

    Action? onComplete;

    /// <summary>Since the present step began.</summary>
    bool isTapped;

    public override Color CurtainColor => curtainColor;
    protected override LayerTransitionType InTransitionType => LayerTransitionType.FADE_IN;
    protected override bool TakesBackWhileLocked => true;
    protected override bool TakesTaps => true;

    public void Setup(int level, IEnumerable<UserItemData> items, IReadOnlyList<Coordinate> coordinates, Action? onComplete)
    {
        this.onComplete += onComplete;
        CelebrateAsync(level, [.. items.Where(item => item.Master != null)], coordinates).Forget(Gone);
    }

    protected override void OnBack(BackReason reason) => isTapped = true;

    protected override Task OnClose(bool force)
    {
        onComplete?.Invoke();
        return base.OnClose(force);
    }

    async Task CelebrateAsync(int level, UserItemData[] items, IReadOnlyList<Coordinate> coordinates)
    {
        await avatars.ShowAsync(coordinates, SafeAreaSize.Bottom);
        if (IsClosing || this.Live() == null) return;

        ShowDigits(level);
        PlayJingle(JingleType.LevelUp.ToName());
        LeaveAsync().Forget(Gone);
        await PlayStepAsync(levelupObj, "Levelup");
        foreach (var item in items)
        {
            isTapped = false;
            ShowItem(item);
            await PlayStepAsync(itemgetObj, "Levelup_itemget");
        }

        tapHint.Active = !isTapped;
        await Wait.Until(() => isTapped, Gone);
        Close();
    }

    async Task LeaveAsync()
    {
        await Wait.Until(() => itemgetObj.Node.Active || levelupObj.Now().Progress >= LeavingProgress, Gone);
        avatars.Play(AnimationType.ItemGetLeave, loop: false);
    }

    void ShowDigits(int level)
    {
        foreach (var digit in digits)
        {
            digit.Sprite = level == 0 ? null : numberSprites.Get(level % 10);
            digit.NativeSize();
            digit.Node.Parent!.Active = digit.Sprite != null;
            level /= 10;
        }
    }

    void ShowItem(UserItemData item)
    {
        var master = item.Master!;
        var count = master.ToDetailCountString(item.Amount, includeName: false);
        var (name, amount, isNew) = master.Category switch
        {
            ItemCategory.GachaTicket or ItemCategory.EventTicket => (master.Name, count, false),
            _ when master.Type.IsFunctionTicket() => (master.Name, count, false),
            ItemCategory.CurrencyVozi or ItemCategory.Function => (count, "", false),
            _ => (master.Name, item.Amount >= 2 ? count : "", item.IsNew),
        };
        card.Show(master, name, amount, isNew);
    }

    /// <summary>Plays a panel to its end, or until a tap.</summary>
    async Task PlayStepAsync(Animator panel, string state)
    {
        var skippableAt = Time.Now + UnskippableSeconds;
        levelupObj.Node.Active = itemgetObj.Node.Active = false;
        panel.Node.Active = true;
        panel.Play(state);
        await Wait.Until(() => panel.Now().Progress >= 1 || isTapped && Time.Now >= skippableAt, Gone);
    }
}
