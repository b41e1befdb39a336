/*
 * Holds the boards of the latest MasterLogboInfoReply, sorted by schedule type once on each
 * update, so that readers need not sort them.
 */
namespace Varnel.Ostrel.Events;

using Google.Protobuf.WellKnownTypes;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto.Loginbonus;

/// <summary>The boards as a master table. The game itself takes them from <see cref="IUserLoginBonusModel"/>.</summary>
public sealed class LoginBonusMasterRepository : IMasterRepository<MasterLogboInfoReply>, ILoginBonusMasterHolder
{
    static readonly Dictionary<string, int> OrderByScheduleType = new()
    {
        [LoginBonusDef.ScheduleTypeBeginner] = 1,
        [LoginBonusDef.ScheduleTypePeriod] = 2,
        [LoginBonusDef.ScheduleTypeMonthly] = 10,
        [LoginBonusDef.ScheduleTypeWeekly] = 11,
    };

    readonly List<MasterLogboInfo> masters = [];

    public IReadOnlyList<MasterLogboInfo> Masters => masters;

    public void UpdateMaster(MasterLogboInfoReply reply, long currentTime)
    {
        Clear();
        // Types missing from OrderByScheduleType go last; boards of one type keep the reply's
        // order, as OrderBy is stable.
        masters.AddRange(reply.MstLogbo.OrderBy(board => OrderByScheduleType.GetValueOrDefault(board.ScheduleType, int.MaxValue)));
    }

    public bool Is(Any anyData) => anyData.Is(MasterLogboInfoReply.Descriptor);

    public void Clear() => masters.Clear();

    /// <summary>
    /// The filter runs when the result is enumerated, not at the call, so a result kept over
    /// UpdateMaster yields the new boards.
    /// </summary>
    public IEnumerable<MasterLogboInfo> GetInPeriod(long current) =>
        masters.Where(board => board.StartDate <= current && current <= board.EndDate);
}
