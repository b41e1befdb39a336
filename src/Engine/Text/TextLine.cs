namespace Engine;

/// <summary>A line's cells and place, y going down.</summary>
record struct TextLine(int Start, int End, float Width, float Top, float Height, float Baseline)
{
    public readonly float Bottom => Top + Height;
}
