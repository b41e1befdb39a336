/*
 * Gives an exchange's status its text and colour from one table, so the list and the status screen
 * agree.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Proto;

/// <summary>How an exchange's status reads and looks.</summary>
public static class PresentStatusExtension
{
    const string Waiting = "exchange-waiting", MyTurn = "exchange-turn", Concluded = "exchange-concluded", Ended = "exchange-ended",
        Failed = "exchange-failed";

    /// <summary>
    /// The colour tells whose move it is: Proposed and Accepted wait for the friend, Received and
    /// Answered for the player. A refusal and a withdrawal by the friend read the same.
    /// </summary>
    static readonly Dictionary<GiftboxExchangeStatus, (string Text, string Color)> Looks = new()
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

    /// <summary>
    /// A status without an entry, such as None, gets an empty text here and white below instead of
    /// an exception.
    /// </summary>
    public static string StatusText(this GiftboxExchangeStatus status) => Looks.TryGetValue(status, out var look) ? look.Text : "";

    public static Color StatusColor(this GiftboxExchangeStatus status) =>
        Looks.TryGetValue(status, out var look) ? Palette.Of(look.Color) : Color.White;
}
