namespace Varnel.Ostrel;

/// <summary>Marks pictures that must keep every pixel.</summary>
public sealed class UncompressedComponent : Component;
