namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The rooms that a player has saved, newest first. Their pictures are known by folder and name.</summary>
public sealed class RoomBook : Document
{
    public List<PotCoordinateInfo> Saved { get; set; } = [];
    public BookGroups Groups { get; set; } = new();
}
