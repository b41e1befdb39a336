namespace Engine;

/// <summary>
/// How an image fills its box: stretched whole, with edges that keep their size, repeated, or only a part of it, from
/// the left or clockwise from the top.
/// </summary>
public enum Fill { Plain, Sliced, Tiled, Bar, Circle }
