namespace Varnel.Ostrel;

/// <summary>What a link wants done, and where; Unknown is the present scene.</summary>
public readonly record struct SchemeParameter(SceneType TargetScene, string Scheme);
