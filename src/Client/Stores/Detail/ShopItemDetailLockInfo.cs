/*
 * UpdateInfo stores the action, and the button, subscribed once in OnCreate, calls the one stored
 * last. Repeated updates therefore add no subscriptions, and a tap before the first does nothing.
 */
namespace Varnel.Ostrel.Stores;

/// <summary>Tells what unlocks a product, and leads there.</summary>
public sealed class ShopItemDetailLockInfo : Component
{
    [FromTemplate] Label conditionLabel = null!;
    [FromTemplate] Q7Button conditionButton = null!;

    Action? lockConditionEvent;

    public void UpdateInfo(string lockText, Action lockConditionEvent)
    {
        conditionLabel.Text = lockText;
        this.lockConditionEvent = lockConditionEvent;
    }

    protected override void OnCreate() => conditionButton.Clicked.Subscribe(_ => lockConditionEvent?.Invoke()).AddTo(this);
}
