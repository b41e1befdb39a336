/*
 * Setup fills in the texts and starts the flight without waiting for it. The photo is requested
 * through the base class, and movement, tilt and sound begin together once that request has ended.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto.Memories;

/// <summary>Greets the player with one photo, which flies in.</summary>
[Screen(SubLayerType.MemoriesPhotoPickup, LayerType.Middle, LayerStyle.Popup)]
public sealed class MemoriesPhotoPickup : AbstractStoryLayer
{
    const double AnimationTime = 1.8;

    static readonly Vector3[] flight = [new(450, 250, 0), Vector3.Zero];

    [FromTemplate] Node photo = null!;

    public void Setup(StoryInfo pickupPhoto, Func<StoryInfo, Task<Texture?>> getPhoto, Action<string> onOpenProfile)
    {
        // Must be set before FlyInAsync, which calls it by way of ShowPhotoAsync.
        GetPhoto = getPhoto;
        ShowTexts(pickupPhoto, onOpenProfile);
        FlyInAsync(pickupPhoto).Forget(Gone);
    }

    async Task FlyInAsync(StoryInfo info)
    {
        // Starting the tweens earlier would spend the flight on an empty frame.
        await ShowPhotoAsync(info);
        _ = photo.TweenPath(flight, AnimationTime).Ease(Ease.OutExpo);
        _ = photo.TweenAngles(new(0, 0, -5), AnimationTime).Ease(Ease.OutCubic);
        PlaySe(SeType.PickupPhoto.ToName());
    }
}
