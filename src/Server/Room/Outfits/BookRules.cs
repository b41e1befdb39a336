namespace Varnel.Ostrel.Server.Room;

/// <summary>How many outfits and rooms a player can save.</summary>
public sealed record BookRules(int Outfits, int Rooms);
