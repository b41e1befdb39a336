namespace Engine;

/// <summary>How a field's values are interpolated.</summary>
enum AnimatedKind { Smooth, Angle, Jump, Asset }
