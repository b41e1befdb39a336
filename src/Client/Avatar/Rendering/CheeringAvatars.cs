/*
 * Films two avatars through a renderer that this component owns, and shows its texture in the
 * node's picture once they are built and fitted in.
 */
namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;

/// <summary>Both avatars rejoice at the lower edge of the picture on this node, which covers the screen.</summary>
public sealed class CheeringAvatars : Component
{
    const float CameraSize = 6;

    AvorinRawRenderer? renderer;

    Picture Picture => field ??= Node.Get<Picture>()!;

    /// <summary>They stay until this node is destroyed.</summary>
    public async Task ShowAsync(IReadOnlyList<Coordinate> coordinates, float bottomInset)
    {
        // An inset of 200 puts the feet at -6, the picture's lower edge at this camera size; 0
        // puts them at -7, just below it.
        var floor = bottomInset * 0.005f - 7;
        AvatarLayout[] layouts =
        [
            new(active: true, new(-2, floor), scale: 1, AvorinDef.Direction.RIGHT_DOWN),
            new(active: true, new(2, floor), scale: 1, AvorinDef.Direction.LEFT_DOWN),
        ];
        Picture.Enabled = false;
        // Lets go of an earlier call's renderer; if that call still waits for its avatars, it gets
        // null and ends.
        OnDestroy();
        var made = renderer = new(CameraSize, Box.Rect.Size, clipPlane: 10);
        if (await made.CreateAsync(coordinates, layouts) == null) return;

        made.FitIn(CameraSize);
        Picture.Source = made.Texture;
        Picture.Enabled = true;
        Play(AnimationType.Rejoice, loop: true);
    }

    public void Play(AnimationType animation, bool loop) => renderer?.PlayAnimation(animation, loop);

    protected override void OnDestroy()
    {
        renderer?.Dispose();
        renderer = null;
    }
}
