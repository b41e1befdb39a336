namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto.Announcement;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>News for the players, the latest first. What has been read is known only to their devices.</summary>
public sealed class AnnouncementService(World world) : Announcement.AnnouncementBase
{
    /// <summary>Each run of an announcement has an id of its own, so that it counts as unread again.</summary>
    const int IdsPerNumber = 100_000;

    public override Task<AnnouncementListReply> List(ClientVersionRequest request, ServerCallContext context) =>
        world.Run(context, call => new AnnouncementListReply { AnnouncementList = { Running(call).Select(Headline) } });

    public override Task<AnnouncementDetailReply> Detail(AnnouncementDetailRequest request, ServerCallContext context) =>
        world.Run(context, call => Running(call).FirstOrDefault(detail => detail.AnnouncementId == request.AnnouncementId)
            ?? throw new Refusal("このお知らせの掲載は終了しました。"));

    // TODO(Vip): set IsVipMonthAnnounceTiming while VipMonth.GetAnnounce has a gift
    public override Task<AnnouncementPopupReply> Popup(ClientVersionRequest request, ServerCallContext context) => world.Run(
        context, call => new AnnouncementPopupReply { DetailList = { world.Options.Popups ? Running(call, popupsOnly: true) : [] } });

    static IEnumerable<AnnouncementDetailReply> Running(Call call, bool popupsOnly = false) =>
        from run in call.Calendar.Running<AnnouncementEntry>()
        where run.Entry.Popup || !popupsOnly
        orderby run.Period.Start descending
        select new AnnouncementDetailReply(run.Entry.Detail)
        {
            AnnouncementId = run.Entry.Number * IdsPerNumber + run.Period.Round,
            StartDate = run.Period.Start,
            EndDate = run.Period.End,
            SaleTerm = run.Entry.Sale ? new() { StartTime = run.Period.Start, EndTime = run.Period.End } : null,
        };

    static AnnouncementList Headline(AnnouncementDetailReply detail) => new()
    {
        AnnouncementId = detail.AnnouncementId,
        Title = detail.Title.Replace('\n', ' '),
        Tag = detail.Tag,
        BannerUrl = detail.BannerUrl,
        StartDate = detail.StartDate,
        SaleTerm = detail.SaleTerm,
    };
}
