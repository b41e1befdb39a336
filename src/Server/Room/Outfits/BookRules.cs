namespace Varnel.Ostrel.Server.Room;

/// <summary>How many outfits and rooms a player can save.</summary>
/// <param name="OutfitsALevel">How many more outfits each level brings.</param>
public sealed record BookRules(int Outfits, int OutfitsALevel, int Rooms)
{
    public int OutfitsAt(int level) => Outfits + OutfitsALevel * (level - 1);
}
