namespace Varnel.Ostrel.Avatar;

/// <summary>A circle that the tips of spring bones can't enter.</summary>
public sealed class SpringCollider : Component
{
    [FromTemplate] public float radius = 0.5f;

    /// <summary>The radius at the avatar's present scale.</summary>
    public float RadiusInternal { get; set; }

    protected override void OnCreate() => RadiusInternal = radius;
}
