/*
 * Puts one question to the player and turns the tapped button into a result. AskAsync fills in the
 * texts for the mode, waits for the first tap on either answer button, closes the popup and
 * returns the answer. In a mode that cannot recover, both answer buttons are hidden and the cancel
 * button shows instead; it closes the popup without giving an answer.
 */
namespace Varnel.Ostrel.Home;

/// <summary>Offers the subscription's daily refill of the energy, or says why there is none.</summary>
[Screen(SubLayerType.PotRecoveryEnergyConfirmPopup, LayerType.Middle, LayerStyle.Popup)]
public sealed class PotRecoveryEnergyConfirmPopup : AbstractSubLayer
{
    /// <summary>
    /// Setup indexes this table directly, so a status without an entry throws; a new enum value
    /// needs its own row.
    /// </summary>
    static readonly Dictionary<PotRecoveryEnergyStatus, (string Main, string Sub, bool CanRecover)> Modes = new()
    {
        [PotRecoveryEnergyStatus.Default] = ("げんきを回復しますか？\n（１日１回限定）", "あとにするを選択しても\nげんきゲージから回復できます", true),
        [PotRecoveryEnergyStatus.Confirm] = ("げんきはまだ残っています\nげんきを回復しますか？\n（１日１回限定）", "げんきゲージ満タン以上は回復されません", true),
        [PotRecoveryEnergyStatus.EnergyIsFull] = ("ペロリンはげんきいっぱいなので\n回復できません", "", false),
        [PotRecoveryEnergyStatus.LimitedCount] = ("げんきの回復は１日１回まで行えます\n今日はもう体力回復を行えません", "", false),
    };

    [FromTemplate] Label mainText = null!;
    [FromTemplate] Label subText = null!;
    [FromTemplate] Q7Button recoveryButton = null!;
    [FromTemplate] Q7Button afterButton = null!;
    [FromTemplate] Q7Button cancelButton = null!;

    public Observable<Unit> RecoveryObservable => recoveryButton.Clicked;
    public Observable<Unit> AfterRecoveryObservable => afterButton.Clicked;

    public void Setup(PotRecoveryEnergyStatus mode)
    {
        var (main, sub, canRecover) = Modes[mode];
        mainText.Text = main;
        subText.Text = sub;
        subText.Node.Active = canRecover;
        recoveryButton.Node.Active = canRecover;
        afterButton.Node.Active = canRecover;
        cancelButton.Node.Active = !canRecover;
    }

    /// <summary>True to recover, false for later. Ends as cancelled if the popup is closed otherwise.</summary>
    public async Task<bool> AskAsync(PotRecoveryEnergyStatus mode)
    {
        Setup(mode);
        // Both buttons are mapped to their answers before the merge, so the first tap alone
        // decides the result.
        var recover = await RecoveryObservable.Select(_ => true).Merge(AfterRecoveryObservable.Select(_ => false)).FirstAsync(Gone);
        Close();
        return recover;
    }

    protected override Task OnOpen()
    {
        cancelButton.Clicked.Subscribe(_ => Close()).AddTo(this);
        return base.OnOpen();
    }
}
