using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>The tips that are shown while a scene loads.</summary>
sealed class TipKind() : ContentKind<TipsMasterList>("world/tips.json")
{
    protected override void Publish(IReadOnlyList<TipsMasterList> entries, Sources sources) =>
        sources.Table<TipsMasterList>().MergeFrom(entries.SingleOrDefault() ?? new());
}
