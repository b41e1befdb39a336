namespace Corvel.Layer;

/// <summary>What notches and rounded corners take from each side of the screen, in canvas units.</summary>
public readonly record struct SafeAreaSize(float Top, float Bottom, float Rigth, float Left);
