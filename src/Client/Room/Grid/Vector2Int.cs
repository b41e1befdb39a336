namespace Varnel.Ostrel.Room;

/// <summary>A cell of the floor, or a distance in cells. X runs up to the right, Y up to the left.</summary>
public readonly record struct Vector2Int(int X, int Y)
{
    public static readonly Vector2Int One = new(1, 1);

    public static Vector2Int operator +(Vector2Int a, Vector2Int b) => new(a.X + b.X, a.Y + b.Y);

    public static Vector2Int operator -(Vector2Int a, Vector2Int b) => new(a.X - b.X, a.Y - b.Y);

    public static float Distance(Vector2Int a, Vector2Int b) => new Vector2(a.X - b.X, a.Y - b.Y).Length();

    public override string ToString() => $"{X}, {Y}";
}
