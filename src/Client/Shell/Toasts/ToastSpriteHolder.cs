namespace Varnel.Ostrel;

/// <summary>The pictures of toasts.</summary>
public sealed class ToastSpriteHolder : SpriteHolder<ToastType>;
