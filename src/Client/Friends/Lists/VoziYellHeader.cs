/*
 * Shows either the sending or the receiving side of the yells and keeps its texts bound to the
 * streams given to Setup. Each Setup replaces the bindings of the one before.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>Tells how many yells are left today, and collects all at once.</summary>
public sealed class VoziYellHeader : Component
{
    [FromTemplate] Node recvContent = null!;
    [FromTemplate] Node sendContent = null!;
    [FromTemplate] Q7Button receiveButton = null!;
    [FromTemplate] Label receiveLimitText = null!;
    [FromTemplate] Label messageLabel = null!;
    [FromTemplate] Node bonusObject = null!;

    public Observable<Unit> BulkRecvObservable => receiveButton.Clicked;

    CompositeDisposable Limits => field ??= new CompositeDisposable().AddTo(this);

    public void Setup(bool send, Observable<bool> isMonthBonus, Observable<int> sendLimit, Observable<int> recvLimit)
    {
        recvContent.Active = !send;
        sendContent.Active = send;
        // The header is set up again for either side, and old bindings would go on writing to its
        // labels.
        Limits.Clear();
        isMonthBonus.Subscribe(bonus => bonusObject.Active = bonus).AddTo(Limits);
        sendLimit.Select(left => left < 1 ? "すべてのエールを送りました" : $"今日はあと{left}人に送れます").SubscribeToText(messageLabel).AddTo(Limits);
        if (!send) recvLimit.Subscribe(ShowReceiveLimit).AddTo(Limits);
    }

    public void SetActiveReceiveButton(bool active) => receiveButton.Interactable = active;

    void ShowReceiveLimit(int left)
    {
        receiveLimitText.Text = left < 1 ? "本日分のエールをすべて受け取りました" : $"今日はあと{left}件受け取れます";
        // This only switches the button off. When the number rises again the text follows, but
        // enabling the button takes a call to SetActiveReceiveButton.
        if (left < 1) SetActiveReceiveButton(false);
    }
}
