namespace Varnel.Ostrel.Server.Shops;

/// <param name="RateUpHours">How long a rate-up item works.</param>
/// <param name="TrialLevel">From this level on the trial draw is offered.</param>
/// <param name="TrialDays">So many days after one has been bought or given up, the next is offered.</param>
/// <param name="TrialPrice">Of a trial's result, in yen.</param>
public sealed record GachaRules(int RateUpHours, int TrialLevel, int TrialDays, int TrialPrice);
