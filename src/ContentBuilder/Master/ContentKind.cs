using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master;

/// <summary>What the builder asks of every kind of content, whatever its message.</summary>
abstract class ContentKind
{
    public abstract Type Message { get; }

    /// <summary>Reads and checks all entries and adds to the game's tables. Returns what the server gets.</summary>
    public abstract EntryList Build(Sources sources);
}
