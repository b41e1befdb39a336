using Google.Protobuf;

namespace ContentBuilder.Master.Kinds;

/// <summary>A table for clients that is written down whole, in one file.</summary>
abstract class TableKind<T>(string file) : ContentKind<T>(file) where T : IMessage<T>, new()
{
    protected override void Publish(IReadOnlyList<T> entries, Sources sources) =>
        sources.Table<T>().MergeFrom(entries.SingleOrDefault() ?? new());
}
