namespace Varnel.Ostrel.Avatar.Zqf;

/// <summary>What a node inherits from those above it in one update.</summary>
/// <param name="Elapsed">Milliseconds into the clip that holds the node.</param>
readonly record struct ZqfPlacement(ZqfObjMovieClip Player, float Delta, uint Elapsed, Matrix3x2 Matrix, ZqfColor Color);
