/*
 * Plays the scene after a purchase: avatars watch a gauge rise from the month's former total to
 * the new one, then react. PlayAsync runs it as one awaited sequence, with ShowAmount moving label
 * and gauge together as the tween goes on. If the purchase opened no step, a smile ends it;
 * otherwise the gift animation leads to ShowBonusAsync, which shows the effects and waits until
 * OnBack answers through the onBack field.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>After a purchase the avatars watch the month's gauge fill, and receive what it opens.</summary>
[Screen(SubLayerType.VoziPurchaseBonusAnim, LayerType.Front, LayerStyle.Popup)]
public sealed class VoziPurchaseBonusAnim : AvatarShowLayer
{
    /// <summary>In the camera's units.</summary>
    const float CameraSize = 5, BelowGauge = 2.6f;

    const double FillTime = 1, PauseTime = 1, ReadTime = 2;
    const float MoveTime = 0.2f;

    static readonly (string A, string B) LookAnim = ("COMM24_234_Billing_gageA", "COMM24_235_Billing_gageB");
    static readonly (string A, string B) SmileAnime = ("COMM24_236_Billing_smileA", "COMM24_237_Billing_smileB");
    static readonly (string A, string B) GetAnim = ("COMM24_238_Billing_presentgetA", "COMM24_239_Billing_presentgetB");

    [FromTemplate] Node gaugeObject = null!;
    [FromTemplate] BonusGauge gauge = null!;
    [FromTemplate] Label totalLabel = null!;
    [FromTemplate] Node presentBox = null!;
    [FromTemplate] ShowBillingBonus showBillingBonus = null!;
    [FromTemplate] Node tapHint = null!;

    /// <summary>
    /// Null until ShowBonusAsync waits for the player, so going back during the animations does
    /// nothing.
    /// </summary>
    Action<Unit>? onBack;

    /// <summary>Each type of effect stands once, where it came first, with its last value.</summary>
    static IReadOnlyList<MonthBonusItem> EffectsOf(IEnumerable<BonusInfo> opened) =>
        [.. opened.SelectMany(step => step.MonthBonusItemList).GroupBy(effect => effect.Type, (_, same) => same.Last())];

    /// <summary>Ends when the player has seen it all.</summary>
    public async Task PlayAsync(
        AvorinRawRenderer renderer, IEnumerable<Coordinate> coordinates, ChangedProgressInfo changed, IReadOnlyList<BonusInfo> steps)
    {
        var (before, after) = (changed.BeforeMonthTotaAmount, changed.AfterMonthTotalAmount);
        gauge.Setup(before, changed.MaxAmount, steps);
        ShowAmount(before);
        await renderer.CreateAsync(coordinates, FacingEachOther(1.5f, -2.5f, scale: 1));
        renderer.FitIn(CameraSize, BelowGauge);
        renderer.TweenCameraSize(CameraSize, MoveTime);
        await WaitTransition();
        ShowAvatars(renderer);

        renderer.PlayAnimation(LookAnim.A, LookAnim.B);
        PlaySe(SeType.PurchaseGaugeUp.ToName());
        // The tween stops at MaxAmount, and the next call then shows the true total: with 8000
        // before, 12000 after and a maximum of 10000, the label runs to 10000 and jumps to 12000.
        await Tween.Value(this, (float)before, Math.Min(after, changed.MaxAmount), FillTime, ShowAmount);
        ShowAmount(after);
        await Wait.Seconds(PauseTime, Gone);

        // A step opens only if this purchase crossed it. From 3000 to 10000, steps at 5000 and
        // 10000 open but one at 3000 doesn't, as it was reached before. The ascending order
        // matters to EffectsOf, which keeps the last value of each type, so the highest step's.
        var opened = steps.Where(step => before < step.MinAmount && step.MinAmount <= after).OrderBy(step => step.MinAmount).ToList();
        if (opened.Count == 0)
        {
            await ActAsync(renderer, SmileAnime);
            return;
        }

        presentBox.Active = true;
        PlaySe(SeType.PurchaseRewardGet.ToName());
        await ActAsync(renderer, GetAnim);
        await ShowBonusAsync(renderer, opened);
    }

    protected override bool TakesBackWhileLocked => true;

    protected override void OnBack(BackReason reason) => onBack?.Invoke(Unit.Default);

    void ShowAmount(float amount)
    {
        totalLabel.Text = Yen.Price((int)Math.Round(amount));
        if (gauge.Advance(amount)) PlaySe(SeType.ReaceReward.ToName());
    }

    async Task ActAsync(AvorinRawRenderer renderer, (string A, string B) clips)
    {
        // The wait ends by the animation's callback, so without avatars both are skipped.
        if (renderer.GetAvorinCount() > 0) await AnswerAsync<Unit>(done => renderer.PlayAnimation(clips.A, clips.B, () => done(default)));
    }

    async Task ShowBonusAsync(AvorinRawRenderer renderer, List<BonusInfo> opened)
    {
        gaugeObject.Active = presentBox.Active = false;
        // A Bottom of 0 gives -7, one of 100 gives -6.5.
        var y = SafeAreaSize.Bottom * 0.005f - 7;
        renderer.TweenPosition(6, new(-2, y), new(2, y), MoveTime);
        renderer.PlayAnimation(AnimationType.Idle, loop: true);
        showBillingBonus.Node.Active = true;
        showBillingBonus.Play(EffectsOf(opened));
        await Wait.Seconds(ReadTime, Gone);

        tapHint.Active = true;
        await AnswerAsync<Unit>(back => onBack = back);
        tapHint.Active = false;
    }
}
