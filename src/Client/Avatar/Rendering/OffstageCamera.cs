namespace Varnel.Ostrel.Avatar;

/// <summary>Makes the cameras that film avatars into a texture, far from any scene.</summary>
static class OffstageCamera
{
    /// <summary>Cameras at one place stand this far behind each other, so that none sees another's avatars.</summary>
    const float Spacing = 100;

    static readonly List<Camera?> made = [];

    /// <param name="reach">How far it sees before and behind itself.</param>
    public static Camera Create(string name, Vector3 position, float size, float reach, RenderTarget target)
    {
        var slot = made.FindIndex(old => old.Live() == null);
        if (slot < 0)
        {
            slot = made.Count;
            made.Add(null);
        }

        var camera = new Node(name) { Position = position + slot * Spacing * Vector3.UnitZ }.Add<Camera>();
        camera.Size = size;
        camera.Near = -reach;
        camera.Far = reach;
        camera.Target = target;
        return made[slot] = camera;
    }
}
