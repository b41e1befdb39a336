namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Proto;

/// <summary>How an exchange's status reads and looks.</summary>
public static class PresentStatusExtension
{
    static readonly Color Waiting = new Rgba(0x9A, 0x78, 0xCE), MyTurn = new Rgba(0x3E, 0x9A, 0x6E), Concluded = new Rgba(0xBF, 0x7A, 0x12),
        Ended = new Rgba(0x8F, 0x82, 0x76), Failed = new Rgba(0xD9, 0x56, 0x8A);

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
