namespace Varnel.Ostrel;

/// <summary>Leans an image to the side.</summary>
public sealed class TiltComponent : Component
{
    /// <summary>In degrees; the upper edge goes to the right.</summary>
    [FromTemplate] float angle;

    protected override void OnEnable() => Lean(angle);

    protected override void OnDisable() => Lean(0);

    void Lean(float degrees)
    {
        if (Node.Get<Image>() is { } image) image.Slant = degrees;
    }
}
