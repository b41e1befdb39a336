namespace Varnel.Ostrel;

/// <summary>Turns for as long as it is seen.</summary>
public sealed class RotateConponent : Component
{
    /// <summary>Degrees a second.</summary>
    [FromTemplate] float speed = 10;

    Vector3 defaultRotation;
    float rotate;

    protected override void OnCreate() => defaultRotation = Node.Angles;

    protected override void OnEnable()
    {
        rotate = 0;
        Node.Angles = defaultRotation;
    }

    protected override void OnUpdate()
    {
        rotate += (float)Time.Delta * speed;
        Node.Angles = defaultRotation with { Z = rotate };
    }
}
