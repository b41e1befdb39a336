namespace Varnel.Ostrel.Avatar;

/// <summary>Where and how one avatar appears in a presentation. The fields' names are the keys of the server's layout texts.</summary>
public sealed class AvatarLayout
{
    public bool Active;
    public Vector2 Position;
    public float Scale;
    public AvorinDef.Direction Direction;
    public AvatarAnimationPreset? Animation;

    public AvatarLayout() { }

    public AvatarLayout(bool active, Vector2 position, float scale, AvorinDef.Direction direction) =>
        SetTransform(active, position, scale, direction);

    /// <summary>Copies all but the animation.</summary>
    public AvatarLayout(AvatarLayout other) => SetTransform(other);

    public void SetTransform(AvatarLayout other) => SetTransform(other.Active, other.Position, other.Scale, other.Direction);

    public void SetTransform(bool active, Vector2 position, float scale, AvorinDef.Direction direction)
    {
        Active = active;
        Position = position;
        Scale = scale;
        Direction = direction;
    }
}
