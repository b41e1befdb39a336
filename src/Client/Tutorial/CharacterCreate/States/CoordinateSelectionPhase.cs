namespace Varnel.Ostrel.CharacterCreate;

/// <summary>What is being chosen for an avatar, in the order of choosing.</summary>
public enum CoordinateSelectionPhase
{
    Hair,
    Face,
    Clothes,
    Personality,
}
