namespace Engine;

/// <summary>Light: mixed with light. Glow: added to what lies behind. Vector: plain triangles with the legacy animations' colour values.</summary>
enum PaintKind { Plain, Light, Glow, Vector, Program }
