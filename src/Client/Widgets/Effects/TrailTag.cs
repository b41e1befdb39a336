namespace Varnel.Ostrel;

/// <summary>The place in a scene that a trail starts from.</summary>
public enum TrailTag { Tree, Avorin1, Avorni2, Center }
