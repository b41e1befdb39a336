namespace Varnel.Ostrel.Server.Invites;

using System.Security.Cryptography;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Gifts;
using Varnel.Ostrel.Server.World;

/// <summary>Stands in for the social networks: opening one's page links the account, or earns the reward for looking in.</summary>
public sealed class SnsVisits : IReplyFiller<MyHomeInfoReply>
{
    public const string Route = "sns";

    const long TicketLife = 10 * Time.Minute;

    public static SocialAccounts Accounts(Call call) => call.Content.All<SocialAccounts>().First();

    /// <summary>The address for the acting player's browser.</summary>
    public static string Begin(Call call, SNSType network)
    {
        if (!Enum.IsDefined(network)) throw new Refusal("このSNSとは連携できません。");

        var ticket = call.Edit<SnsTicket>(call.Me);
        ticket.Secret = RandomNumberGenerator.GetHexString(32, lowercase: true);
        ticket.Network = network;
        ticket.Until = call.Now + TicketLife;
        return $"{call.Content.WebAddress}/{Route}/{ticket.Secret}";
    }

    /// <summary>Answers the page that the browser is to show.</summary>
    public static string Arrive(Call call, string secret)
    {
        var accounts = Accounts(call);
        if (call.All<SnsTicket>().FirstOrDefault(one => one.Secret == secret && call.Now < one.Until) is not { } ticket)
            return accounts.ExpiredPage;

        call.Delete(ticket);
        var link = call.Edit<SnsLink>(ticket.Owner);
        if (ticket.Network == SNSType.Twitter) link.Linked = true;
        else if (link.Visited.Add(ticket.Network)) Pay(call, link, accounts.VisitRewards, "公式SNSを見たごほうび");
        return accounts.Pages[$"{ticket.Network}"];
    }

    /// <summary>Sends a follower's reward if its day has come. Weeks of absence bring only one.</summary>
    public static void PayFollower(Call call)
    {
        var link = call.Get<SnsLink>(call.Me);
        var accounts = Accounts(call);
        var daysLeft = Time.DayOf(link.NextReward).DayNumber - call.Today.DayNumber;
        // More days are left only if the clock was set back.
        if (!link.Follows || daysLeft > 0 && daysLeft <= accounts.FollowerDays) return;

        // At noon, since clients show the date as it is in UTC.
        call.Edit(link).NextReward = Time.StartOf(call.Today.AddDays(accounts.FollowerDays)) + 12 * Time.Hour;
        Pay(call, call.Edit(link), accounts.FollowerRewards, "フォロー継続特典");
    }

    public void Fill(Call call, long player, MyHomeInfoReply reply) => PayFollower(call);

    static void Pay(Call call, SnsLink link, IEnumerable<Reward> goods, string title)
    {
        GiftBox.Put(call, link.Owner, goods, title, "いつも応援ありがとうございます♪");
        link.HasNews = true;
    }
}
