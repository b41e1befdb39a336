namespace Engine;

/// <summary>A finger on the screen. The mouse is touch 0 while its button is down.</summary>
public readonly record struct Touch(int Id, Vector2 Point, Vector2 Delta, Phase Phase);
