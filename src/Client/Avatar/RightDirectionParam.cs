namespace Varnel.Ostrel.Avatar;

/// <summary>
/// On a worn item's node: its place while the avatar faces right. On an object in the avatar's hands: its sprites are not to be mirrored.
/// </summary>
public sealed class RightDirectionParam : Component
{
    [FromTemplate] public bool IsRightDirection { get; set; }
    [FromTemplate] public float PositionX { get; set; }
    [FromTemplate] public float PositionY { get; set; }
    [FromTemplate] public float RotationZ { get; set; }
}
