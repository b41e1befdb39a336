namespace Varnel.Ostrel.Server.Daily;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Platform;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Tells players who look elsewhere what has happened to them. Of their care, shared fruit and awaited shops the game reminds them itself.
/// </summary>
public static class Pushes
{
    const string GiftBox = "jump/Pot/giftbox", Market = "jump/FleaMarket", Room = "jump/Pot";

    /// <summary>With the name of who did it, or of what it is about.</summary>
    static readonly Dictionary<PushType, (string Title, string Text, string Link)> texts = new()
    {
        [PushType.ExpiringGachaTicket] = ("チケット", "「{0}」の期限がもうすぐです", ""),
        [PushType.FriendRequestAccepted] = ("フレンド", "{0}さんとフレンドになりました♪", ""),
        [PushType.FriendRequestReceived] = ("フレンド", "{0}さんからフレンド申請が届きました", ""),
        [PushType.MyNoteComment] = ("ノート", "{0}さんがあなたのノートにコメントしました", ""),
        [PushType.MyNoteCommentSelfMention] = ("ノート", "{0}さんがノートであなたに話しかけています", ""),
        [PushType.MyNoteCommentOtherMention] = ("ノート", "{0}さんがあなたのノートでおしゃべりしています", ""),
        [PushType.ClippedNoteComment] = ("ノート", "{0}さんがクリップ中のノートにコメントしました", ""),
        [PushType.ClippedNoteCommentSelfMention] = ("ノート", "{0}さんがクリップ中のノートで話しかけています", ""),
        [PushType.ClippedNoteCommentOtherMention] = ("ノート", "{0}さんがクリップ中のノートでおしゃべりしています", ""),
        [PushType.MyCommentReaction] = ("ノート", "{0}さんがあなたのコメントにスタンプをくれました", ""),
        [PushType.PresentReceived] = ("ギフト", "{0}さんからギフトが届きました♪", GiftBox),
        [PushType.PresentExchangePropose] = ("贈り合い", "{0}さんから贈り合いのおさそいです", ""),
        [PushType.PresentExchangeAccept] = ("贈り合い", "{0}さんが贈り合いに応えてくれました", ""),
        [PushType.PresentExchangeExecute] = ("贈り合い", "{0}さんとの贈り合いが成立しました♪", GiftBox),
        [PushType.PresentExchangeReject] = ("贈り合い", "{0}さんとの贈り合いは、また今度", GiftBox),
        [PushType.FruitHarvestReady] = ("木の実", "お部屋の木に実がなりました♪", Room),
        [PushType.EventFleaMarket] = ("フリマ", "{0}さんがあなたのお店でお買い物しました♪", Market),
    };

    /// <summary>Tells a player of what the acting one has done, unless they don't want to know, or not now.</summary>
    public static void Send(Call call, long player, PushType type) => Send(call, player, type, call.Get<ProfileState>(call.Me).Nickname);

    /// <summary>Tells the acting player of something of their own.</summary>
    public static void Remind(Call call, PushType type, string what = "", string link = "") => Send(call, call.Me, type, what, link);

    static void Send(Call call, long player, PushType type, string name, string link = "")
    {
        if (!call.Reaches(player) || player != call.Me && !Blocks.Sees(call.As(player), call.Me)) return;

        // Quiet hours go by the clock of this computer, as the game's own reminders do.
        var clock = TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeMilliseconds(call.Now), call.Options.Time.LocalTimeZone);
        if (!call.Get<PushSettings>(player).Allows(type, clock.TimeOfDay)) return;

        var (title, text, place) = texts[type];
        call.Send(player, new()
        {
            Data =
            {
                [PushTerms.Kind] = PushTerms.Notice,
                [PushTerms.Title] = title,
                [PushTerms.Text] = string.Format(null, text, name),
                [PushTerms.Link] = link != "" ? link : place,
            },
        });
    }
}
