namespace Varnel.Ostrel.Room;

using System.Globalization;
using Varnel.Ostrel.Avatar.Zqf;
using static Varnel.Ostrel.Avatar.AvorinDef;

/// <summary>
/// What a vector item shows at one offset of the grid: a drawing for each facing, and the properties that its layers name.
/// </summary>
public sealed class H6RoomClip
{
    /// <summary>The depth between two storeys of the grid, in room units.</summary>
    const float StoreyDepth = 0.4f * ZqfObjMovieClip.ZQF_Q7_SCALE;

    /// <summary>The symbols' prefixes, by <see cref="Direction"/>.</summary>
    static readonly string[] facings = ["ld", "rd", "ru", "lu"];

    /// <summary>The layers' names, by <see cref="ObjectType"/>.</summary>
    static readonly string[] typeTags =
    [
        "", "type_table", "type_chair", "type_bed", "type_bath", "type_toilet", "type_ceiling", "type_dish", "type_kitchen", "type_oven",
        "type_door", "type_wall", "type_floor",
    ];

    readonly ZqfObjMovieClip?[] drawings = new ZqfObjMovieClip?[facings.Length];

    /// <exception cref="FormatException">A layer has a word in place of a number.</exception>
    public H6RoomClip(int x, int y, int z, ZqfObjectReader reader, H6RoomObject owner)
    {
        Offset = (x, y, z);
        var suffix = $"_{x}_{y}_{z}";
        foreach (var (index, facing) in facings.Index())
            drawings[index] = CreateDrawing(facing + suffix, reader, owner, (1 - z) * StoreyDepth);
        SetDirection(Direction.LEFT_DOWN);

        foreach (var name in LayerNames(reader, "_flag"))
        {
            if (name.Split('_') is ["block", var left, var front, var width, var length])
                BlockGrid = new(Whole(left), Whole(front), Whole(width), Whole(length));
        }
        foreach (var name in LayerNames(reader, "s" + suffix)) ReadProperty(name);
    }

    public enum ObjectType : byte { None, Table, Chair, Bed, Bath, Toilet, Ceiling, Dish, Kitchen, Oven, Door, Wall, Floor }

    public (int X, int Y, int Z) Offset { get; }
    public ObjectType Type { get; private set; }

    /// <summary>Width, length and height.</summary>
    public Vector3 Size { get; private set; }

    /// <summary>The height of a seat.</summary>
    public float AttachHeight { get; private set; }

    public bool Hit { get; private set; }
    public bool NoHit { get; private set; }
    public bool HasIntAvatar { get; private set; }
    public bool HasIntClick { get; private set; }

    /// <summary>The cells that nobody can enter.</summary>
    public GridInfo? BlockGrid { get; }

    public ZqfObjMovieClip? GetDirectionClip(Direction direction) => drawings.ElementAtOrDefault((int)direction);

    /// <summary>It has a drawing.</summary>
    public bool IsCorrectClip() => GetMeshRootObjects().Any();

    public IEnumerable<Node> GetMeshRootObjects() => drawings.OfType<ZqfObjMovieClip>().Select(drawing => drawing.Node);

    /// <summary>Shows the facing's drawing, or else the left front one. True if it shows one that faces right by itself.</summary>
    public bool SetDirection(Direction direction)
    {
        var own = GetDirectionClip(direction);
        var shown = direction == Direction.MAX ? null : own ?? drawings[0];
        foreach (var drawing in drawings) drawing?.Node.Active = drawing == shown;
        return own is not null && IsRight(direction);
    }

    public bool IsPointIn(Direction direction, Vector2 point) => GetDirectionClip(direction)?.IsPointIn(point) ?? false;

    /// <summary>For items that are one drawing without any offset.</summary>
    public void CreateOtherClip(ZqfObjectReader reader, H6RoomObject owner) =>
        drawings[0] ??= CreateDrawing("left_down", reader, owner, StoreyDepth);

    internal static IEnumerable<string> LayerNames(ZqfObjectReader reader, string symbol) =>
        reader.Has(symbol) ? ZqfMovieClip.Read(symbol, reader).Layers.Select(layer => layer.Name) : [];

    internal static int Whole(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    static ZqfObjMovieClip? CreateDrawing(string symbol, ZqfObjectReader reader, H6RoomObject owner, float depth)
    {
        if (!reader.Has(symbol)) return null;

        var drawing = ZqfObjMovieClip.Create(symbol, reader, textureIndex: 0, owner.GetTexture);
        drawing.Node.SetParent(owner.Node);
        drawing.Node.Position = owner.AdjustPosition + Vector3.UnitZ * depth;
        drawing.Node.Scale *= owner.AdjustScale with { Z = 1 };
        drawing.Node.Angles = new(0, 0, owner.AdjustRotate);
        drawing.SetLocalZ(drawing.Node.Position.Z);
        return drawing;
    }

    void ReadProperty(string name)
    {
        if (Array.IndexOf(typeTags, name) is > 0 and var type) Type = (ObjectType)type;
        switch (name.Split('_'))
        {
            case ["size", var width, var length, var height]: Size = new(Whole(width), Whole(length), Number(height)); break;
            case ["att", "h", var height]: AttachHeight = Number(height); break;
            case ["hit"]: Hit = true; break;
            case ["no", "hit"]: NoHit = true; break;
            case ["intAvatar"]: HasIntAvatar = true; break;
            case ["intClick"]: HasIntClick = true; break;
        }
    }

    public readonly record struct GridInfo(int X, int Y, int Width, int Length)
    {
        public GridInfo Mul(int value) => new(X * value, Y * value, Width * value, Length * value);

        public override string ToString() => $"(x = {X}, y = {Y}, width = {Width}, length = {Length})";
    }
}
