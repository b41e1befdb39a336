namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Room;

/// <summary>The room's cells on which one to four avatars stand.</summary>
/// <param name="PotSelectCell">Where the one stands whose outfit is shown close up.</param>
public sealed record PotCellSet(
    Vector2Int PotSelectCell, Vector2Int PotSingleCell, Vector2Int[] PotDoubleCell, Vector2Int[] PotTripleCell,
    Vector2Int[] PotQuadrupleCell);
