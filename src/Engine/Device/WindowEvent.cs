namespace Engine;

/// <summary>What the player does, in the picture's points. Text and Start, Length serve typing and compositions.</summary>
readonly record struct WindowEvent(
    WindowEventKind Kind, Vector2 Point = default, float Amount = 0, string Text = "", int Start = 0, int Length = 0);
