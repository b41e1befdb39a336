namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>The terms in which a gacha's odds are raised: one for everybody, one for this player.</summary>
public static class RatioChangeTerms
{
    public static Term?[] RateUpTerms(this DetailInfo gacha) => [gacha.AllRatioChangeTerm, gacha.IndividualRatioChangeTerm];

    /// <summary>The first that holds now.</summary>
    public static Term? Running(this IEnumerable<Term?> terms) => terms.FirstOrDefault(term =>
        term != null && TimeExtention.IsBetween(TimeUtility.GetCurrentUnixTimestampMillis(), term.StartTime, term.EndTime));

    /// <summary>Reports the running term at once, and then every second.</summary>
    public static Observable<Term?> Watch(this IReadOnlyList<Term?> terms) => terms.All(term => term == null)
        ? Observable.Return<Term?>(null)
        : TimeUtility.GetSecondsUpdateObservable().Prepend(default(DateTime)).Select(_ => terms.Running());

    /// <summary>The same for a gacha, whose own term may still come while it is on show.</summary>
    public static Observable<Term?> WatchRateUp(this DetailInfo gacha) =>
        TimeUtility.GetSecondsUpdateObservable().Prepend(default(DateTime)).Select(_ => gacha.RateUpTerms().Running());
}
