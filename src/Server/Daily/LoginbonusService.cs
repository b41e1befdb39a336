namespace Varnel.Ostrel.Server.Daily;

using System.Globalization;
using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Loginbonus;
using Varnel.Ostrel.Server.World;
using Calendar = Varnel.Ostrel.Server.World.Calendar;

/// <summary>The boards that are stamped each day. The day's first call is the stamp.</summary>
public sealed class LoginbonusService(World world) : Loginbonus.LoginbonusBase
{
    public override Task<LogboInfoV2Reply> LogboInfoV2(Empty request, ServerCallContext context) =>
        world.Run(context, call => new LogboInfoV2Reply
        {
            Infos =
            {
                from board in Running(call.Calendar)
                where call.Options.LoginBoards && IsFor(call, board.ScheduleType)
                let run = $"{board.MstLogboId}@{RunOf(board, call.Today)}"
                let state = call.Get<BoardState>(call.Me, run)
                where state.Cell < board.CellCount || state.StampedOn == call.Today
                select state.StampedOn == call.Today ? Describe(board, call.Today, run, state.Cell) : Stamp(call, board, run),
            },
        });

    /// <summary>Whether a board of that day has the item.</summary>
    public static bool Brings(Call call, DateOnly day, string itemId) => Running(new Calendar(call.Content, Time.StartOf(day)))
        .SelectMany(board => CellsOf(board, day)).SelectMany(cell => cell.CelItems).Any(item => item.CellItemId == itemId);

    /// <summary>All that the boards have brought since the last month began.</summary>
    public override Task<LogboHistoryReply> GetItemHistoryLastMonth(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        var since = Time.StartOf(Time.MonthOf(call.Today).AddMonths(-1));
        return new LogboHistoryReply
        {
            Month = call.Today.Month,
            History =
            {
                from entry in call.All<HistoryEntry>(call.Me)
                where entry.At >= since && entry.Source.Gained == Source.LoginBonus.Gained
                orderby entry.Id
                select new LogboHistory
                {
                    CellTag = entry.Source.Detail,
                    GetTime = entry.At,
                    GetItemId = entry.ItemId,
                    GetItemCount = entry.Count,
                },
            },
        };
    });

    /// <summary>The beginners' board comes first, then the feast's, the month's and the week's.</summary>
    static IEnumerable<MasterLogboInfo> Running(Calendar calendar) => calendar.Running<MasterLogboInfo>()
        .OrderBy(run => "BPMW".IndexOf(run.Entry.ScheduleType, StringComparison.Ordinal))
        .Select(run => new MasterLogboInfo(run.Entry) { StartDate = run.Period.Start, EndDate = run.Period.End });

    /// <summary>
    /// On their first day new players have a board of their own, and from the next day on the others, too. The weekly one comes the day after
    /// theirs is full.
    /// </summary>
    static bool IsFor(Call call, string scheduleType) =>
        scheduleType == "B" || call.Content.All<MasterLogboInfo>().Where(board => board.ScheduleType == "B").All(board =>
        {
            var own = call.Get<BoardState>(call.Me, $"{board.MstLogboId}@");
            var before = own.StampedOn == call.Today ? own.Cell - 1 : own.Cell;
            return before >= (scheduleType == "W" ? board.CellCount : 1);
        });

    static LogboInfoV2 Stamp(Call call, MasterLogboInfo board, string run)
    {
        var state = call.Edit<BoardState>(call.Me, run);
        state.Cell++;
        state.StampedOn = call.Today;
        var cell = CellsOf(board, call.Today).Single(cell => cell.CellNo == state.Cell);
        var goods = cell.CelItems.Select(item => new Reward { ItemId = item.CellItemId, Qty = item.CellItemCount });

        var info = Describe(board, call.Today, run, state.Cell);
        info.CellItemId.Add(call.Give(call.Me, goods, Source.LoginBonus with { Detail = cell.CellTag }).Select(given => given.ItemId));
        return info;
    }

    static LogboInfoV2 Describe(MasterLogboInfo board, DateOnly today, string run, int cell) => new()
    {
        MstLogboId = board.MstLogboId,
        ScheduleType = board.ScheduleType,
        StartDate = board.StartDate,
        EndDate = board.EndDate,
        CellCount = board.CellCount,
        CellInfos = { CellsOf(board, today) },
        CompleteCellCount = board.CompleteCellCount,
        LogboUi = board.LogboUi,
        LogboConfig = board.LogboConfig,
        UserLogboId = run,
        CurrentCellNo = cell,
    };

    /// <summary>Monthly boards bring another of their clothes each month of the year.</summary>
    static IEnumerable<CellInfo> CellsOf(MasterLogboInfo board, DateOnly today) => board.ScheduleType != "M"
        ? board.CellInfos
        : board.CellInfos.Select(cell =>
        {
            var month = cell.Clone();
            month.CelItems.Clear();
            month.CelItems.Add(cell.CelItems.OfRound(today.Month - 1, item => item.CellItemId));
            return month;
        });

    /// <summary>Monthly and weekly boards begin again, and festive ones each year.</summary>
    static string RunOf(MasterLogboInfo board, DateOnly today) => board.ScheduleType switch
    {
        "M" => today.ToString("yyyy-MM", CultureInfo.InvariantCulture),
        "W" => Time.WeekOf(today).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture),
        "P" => Time.DayOf(board.StartDate).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture),
        _ => "",
    };
}
