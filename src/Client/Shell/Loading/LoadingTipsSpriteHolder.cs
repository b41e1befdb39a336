namespace Varnel.Ostrel;

/// <summary>The pictures of the loading tips by the tips' ids.</summary>
public sealed class LoadingTipsSpriteHolder : SpriteHolder<int>;
