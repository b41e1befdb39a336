namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Server.World;

/// <summary>Marks a player whom the server plays.</summary>
public sealed class Neighbour : Document;
