namespace Varnel.Ostrel.Server.World;

using System.Text.Json.Serialization;

/// <summary>A piece of the world's state, found by its type, its owner and an id. One never written is simply new.</summary>
public abstract class Document
{
    /// <summary>The player it belongs to; 0 is the world.</summary>
    [JsonIgnore] public long Owner { get; internal set; }
    [JsonIgnore] public string Id { get; internal set; } = "";
}
