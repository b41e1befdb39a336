/*
 * Numbers the steps of a watering event and checks their pictures and growing counts. Complete
 * creates a missing page, which then has no steps, so Faults reports it instead of meeting a null.
 */
using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>The events in which all players water together. Their steps are numbered from 1, and each asks for more.</summary>
sealed class WateringKind() : ContentKind<WateringEvent>("watering/*/event.json")
{
    protected override void Complete(MessageFile<WateringEvent> file, Sources sources)
    {
        var page = file.Message.Page ??= new();
        page.EventId = file.Name;
        foreach (var (index, step) in page.StepList.Index()) step.Step = index + 1;
    }

    protected override IEnumerable<ContentException> Faults(MessageFile<WateringEvent> file, Sources sources)
    {
        var steps = file.Message.Page.StepList;
        if (steps.Count == 0 || steps.Count != file.Message.StepPictures.Count)
            yield return file.Fault("step_pictures", "there must be steps, and one picture for each");
        // Each step is compared with its neighbour: counts 100, 300, 300 fail at the second pair.
        // A single step makes no pair and passes.
        if (steps.Zip(steps.Skip(1)).Any(pair => pair.First.WaterCount >= pair.Second.WaterCount))
            yield return file.Fault("page", "each step must need more waterings than the one before");
    }
}
