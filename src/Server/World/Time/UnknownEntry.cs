namespace Varnel.Ostrel.Server.World;

using System.Text.Json;

/// <summary>An agenda entry that this version can't read. It stays stored as it is, for one that can, and never runs.</summary>
sealed class UnknownEntry(string name, JsonElement content, string why) : AgendaEntry
{
    public string Name => name;
    public JsonElement Content => content;
    public string Why => why;

    protected internal override void Run(Call call) => throw new InvalidOperationException($"Nobody knows what {name} does.");
}
