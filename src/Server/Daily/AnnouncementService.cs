namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto.Announcement;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>
/// News for the players: popups in the order in which they came, the list with the latest first.
/// What has been read is known only to their devices.
/// </summary>
public sealed class AnnouncementService(World world) : Announcement.AnnouncementBase
{
    /// <summary>Each run of an announcement has an id of its own, so that it counts as unread again.</summary>
    const int IdsPerNumber = 100_000;

    public override Task<AnnouncementListReply> List(ClientVersionRequest request, ServerCallContext context) =>
        world.Run(context, call => new AnnouncementListReply { AnnouncementList = { Running(call).Reverse().Select(Headline) } });

    public override Task<AnnouncementDetailReply> Detail(AnnouncementDetailRequest request, ServerCallContext context) =>
        world.Run(context, call => Running(call).FirstOrDefault(detail => detail.AnnouncementId == request.AnnouncementId)
            ?? throw new Refusal("このお知らせの掲載は終了しました。"));

    public override Task<AnnouncementPopupReply> Popup(ClientVersionRequest request, ServerCallContext context) =>
        world.Run(context, call => new AnnouncementPopupReply
        {
            DetailList = { Running(call, entry => entry.Popup && call.Options.Popups) },
            IsVipMonthAnnounceTiming = call.Options.Popups && Vips.WantsAnnouncement(call),
        });

    static IEnumerable<AnnouncementDetailReply> Running(Call call, Func<AnnouncementEntry, bool>? filter = null) =>
        from run in call.Calendar.Running<AnnouncementEntry>()
        where filter?.Invoke(run.Entry) ?? true
        orderby run.Period.Start
        select Describe(run.Entry, run.Period, call.Content);

    static AnnouncementDetailReply Describe(AnnouncementEntry entry, Period period, Content content)
    {
        var detail = new AnnouncementDetailReply(entry.Detail)
        {
            AnnouncementId = entry.Number * IdsPerNumber + period.Round,
            StartDate = period.Start,
            EndDate = period.End - 1, // popups show its date alone, which has to be the last day
            SaleTerm = entry.Sale ? new() { StartTime = period.Start, EndTime = period.End } : null,
        };
        detail.AvatarDetail?.AvatarCoorde.AddRange(entry.Looks.Select(look => look == "" ? new() : content.Look(look)));
        return detail;
    }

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
