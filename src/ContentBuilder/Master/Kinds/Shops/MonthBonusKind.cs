/*
 * Derives the end of the month's gauge from its steps, and checks their order and their effects'
 * values.
 */
using Varnel.Ostrel.Proto.MonthTotalBonus;

namespace ContentBuilder.Master.Kinds;

/// <summary>The steps that a month's purchases open. The gauge ends at the last.</summary>
sealed class MonthBonusKind() : ContentKind<ProgressInfo>("vozi/*/steps.json")
{
    /// <summary>
    /// The last step is the highest only because Faults demands rising steps. Without steps the
    /// gauge ends at 0.
    /// </summary>
    protected override void Complete(MessageFile<ProgressInfo> file, Sources sources) =>
        file.Message.MaxAmount = file.Message.BonusInfoList.LastOrDefault()?.MinAmount ?? 0;

    protected override IEnumerable<ContentException> Faults(MessageFile<ProgressInfo> file, Sources sources)
    {
        var steps = file.Message.BonusInfoList;
        // Each step is compared with the next, so equal amounts are a fault too; a single step has
        // no pair and passes.
        if (steps.Zip(steps.Skip(1)).Any(pair => pair.First.MinAmount >= pair.Second.MinAmount))
            yield return file.Fault("bonus_info_list", "the steps must rise");
        if (steps.SelectMany(step => step.MonthBonusItemList).Any(effect => !decimal.TryParse(effect.Value, Invariant, out _)))
            yield return file.Fault("bonus_info_list", "an effect's value is a number");
    }

    static IFormatProvider Invariant => System.Globalization.CultureInfo.InvariantCulture;
}
