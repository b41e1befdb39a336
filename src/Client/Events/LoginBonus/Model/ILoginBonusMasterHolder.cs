namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.Loginbonus;

public interface ILoginBonusMasterHolder
{
    /// <summary>Beginners' boards first, then those of a period, of a month and of a week.</summary>
    IReadOnlyList<MasterLogboInfo> Masters { get; }

    /// <summary>Both ends of a board's period belong to it.</summary>
    IEnumerable<MasterLogboInfo> GetInPeriod(long current);
}
