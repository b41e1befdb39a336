namespace Varnel.Ostrel;

/// <summary>Digits as pictures.</summary>
public sealed class NumberSpriteHolder : SpriteHolder<int>;
