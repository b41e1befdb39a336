/*
 * Names the numbers of avatars; each member's numeric value equals its count, so a count can be
 * cast to it.
 */
namespace Varnel.Ostrel.Shop;

public enum AvorinCountType { None, Single, Double, Triple, Quadruple }
