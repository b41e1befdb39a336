namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Proto;

/// <summary>How an exchange's status reads and looks.</summary>
public static class PresentStatusExtension
{
    static readonly Color Waiting = new Rgba(0xCB, 0xA9, 0xF6), MyTurn = new Rgba(0x00, 0xCB, 0xB7), Concluded = new Rgba(0xFF, 0xAE, 0x38),
        Ended = new Rgba(0xB5, 0xB5, 0xB5), Failed = new Rgba(0xF4, 0x66, 0xA3);

    static readonly Dictionary<GiftboxExchangeStatus, (string Text, Color Color)> Looks = new()
    {
        [GiftboxExchangeStatus.Proposed] = ("申し込みました", Waiting),
        [GiftboxExchangeStatus.Received] = ("申し込みがありました", MyTurn),
        [GiftboxExchangeStatus.Accepted] = ("返事をしました", Waiting),
        [GiftboxExchangeStatus.Answered] = ("お返事がきました", MyTurn),
        [GiftboxExchangeStatus.Executed] = ("成立しました", Concluded),
        [GiftboxExchangeStatus.RejectedBySelf] = ("お断りしました", Ended),
        [GiftboxExchangeStatus.RejectedByPeer] = ("成立しませんでした", Failed),
        [GiftboxExchangeStatus.CancelledBySelf] = ("贈り合いをやめました", Ended),
        [GiftboxExchangeStatus.CancelledByPeer] = ("成立しませんでした", Failed),
    };

    public static string StatusText(this GiftboxExchangeStatus status) => Looks.TryGetValue(status, out var look) ? look.Text : "";

    public static Color StatusColor(this GiftboxExchangeStatus status) =>
        Looks.TryGetValue(status, out var look) ? look.Color : Color.White;
}
