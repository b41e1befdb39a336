namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The outfits that a player has saved, newest first. Their pictures are known by folder and name.</summary>
public sealed class OutfitBook : Document
{
    public List<CoordinateInfo> Saved { get; set; } = [];
    public BookGroups Groups { get; set; } = new();
}
