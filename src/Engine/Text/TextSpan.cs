namespace Engine;

/// <summary>
/// What markup says about a stretch of characters. Without colour they take the label's; line height 0 is that of the size.
/// </summary>
readonly record struct TextSpan(float Size, bool Bold, Color? Color = null, float LineHeight = 0);
