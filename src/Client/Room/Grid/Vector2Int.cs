namespace Varnel.Ostrel.Room;

using System.Diagnostics.CodeAnalysis;

/// <summary>A cell of the floor, or a distance in cells. X runs up to the right, Y up to the left.</summary>
public readonly record struct Vector2Int(int X, int Y) : IParsable<Vector2Int>
{
    public static readonly Vector2Int One = new(1, 1);

    public static Vector2Int operator +(Vector2Int a, Vector2Int b) => new(a.X + b.X, a.Y + b.Y);

    public static Vector2Int operator -(Vector2Int a, Vector2Int b) => new(a.X - b.X, a.Y - b.Y);

    public static float Distance(Vector2Int a, Vector2Int b) => new Vector2(a.X - b.X, a.Y - b.Y).Length();

    public static Vector2Int Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var cell) ? cell : throw new FormatException($"'{text}' is no cell");

    /// <summary>Templates write a cell as "9 14".</summary>
    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Vector2Int cell)
    {
        cell = default;
        if (text?.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var first, var second]
            || !int.TryParse(first, provider, out var x) || !int.TryParse(second, provider, out var y)) return false;

        cell = new(x, y);
        return true;
    }

    public override string ToString() => $"{X}, {Y}";
}
