namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Proto;

/// <summary>What character creation hands to the dress-up scene, and gets back with the adjusted outfit.</summary>
/// <param name="Index">The avatar to adjust, from 0.</param>
/// <param name="Count">How often the player has come back from dressing up so far.</param>
public sealed record Parameter(int Index, int Count, Coordinate[] Coordinates);
