namespace Engine;

/// <summary>A component that knows how large its box ought to be.</summary>
interface IContent
{
    /// <param name="axis">0 for the width, 1 for the height. The height is asked for once the width is settled.</param>
    float Wanted(int axis);
}
