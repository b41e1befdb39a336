namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto.Master;

/// <summary>The energy for watering and harvesting. Subscribers can fill it up.</summary>
public sealed class StaminaHeaderTab : HeaderTab<int>
{
    [FromTemplate] StaminaGaugeBar gauge = null!;
    [FromTemplate] Q7Button recoveryButton = null!;
    [FromTemplate] Node recoveryIcon = null!;

    int maxStamina = 100;

    public Observable<Unit> ClickedRecoveryButton => recoveryButton.Clicked;
    protected override double PeepTime => 2.5;

    public void SetGaugeProerty(EnergySetting setting)
    {
        maxStamina = setting.Max;
        gauge.SetColorBarder(setting.ConsumeSetting?.Water ?? 0, setting.GaugeLv1Border, maxStamina);
    }

    public override void SetValue(int value, BonusType bonus = BonusType.None)
    {
        if (maxStamina > 0) base.SetValue(value, bonus);
    }

    public void SetRecoveryButton(bool enable)
    {
        recoveryIcon.Active = enable;
        EnableButton(enable);
    }

    /// <summary>Without a pass it stays off: a tap would tell that the recovery of today is used up.</summary>
    public void EnableButton(bool enable) => recoveryButton.Interactable = enable && recoveryIcon.Active;

    /// <summary>Shows a gain that the server hasn't confirmed yet.</summary>
    public void ShowTemporaryChanges(int amount) =>
        Emit(amount, BonusType.None, () => gauge.SetValue(gauge.Value + (float)amount / maxStamina, isInstant: false, 0));

    protected override int GainOf(int before, int now) => now - before;

    protected override void OnChange(int gain)
    {
        if (gain > 0) PlaySe(SeType.StaminaUp);
    }

    protected override void Show(int value, bool instant) => gauge.SetValue(maxStamina > 0 ? (float)value / maxStamina : 0, instant, 0);
}
