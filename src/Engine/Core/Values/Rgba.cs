namespace Engine;

/// <summary>A pixel with straight alpha, as it lies in memory.</summary>
public readonly record struct Rgba(byte R, byte G, byte B, byte A = 255);
