namespace Varnel.Ostrel.Room;

/// <summary>Holds chosen axes of its node's position, whatever the animation writes.</summary>
public sealed class OverrideTransform : Component
{
    float? x, y, z;

    public bool Active { get; set; }

    public void SetPositionX(float value) => x = value;

    public void SetPositionY(float value) => y = value;

    public void SetPositionZ(float value) => z = value;

    protected override void OnLate()
    {
        if (!Active) return;

        var animated = Node.Position;
        Node.Position = new(x ?? animated.X, y ?? animated.Y, z ?? animated.Z);
    }
}
