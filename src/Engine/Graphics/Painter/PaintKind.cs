namespace Engine;

/// <summary>Light: mixed with light. Glow: added to what lies behind.</summary>
enum PaintKind { Plain, Light, Glow, Program }
