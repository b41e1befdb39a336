namespace Engine;

/// <summary>How values of a field follow one another.</summary>
enum AnimatedKind { Smooth, Angle, Jump, Asset }
