namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Server.World;

/// <summary>A fruit that its owner has passed on and nobody has taken yet.</summary>
public sealed class SharedFruit : Document
{
    public string ItemId { get; set; } = "";
    public bool Anonymous { get; set; }
}
