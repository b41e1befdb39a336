namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

// The camera, with the zoom mode in which the player moves it.
public sealed partial class DressupMainLayer
{
    const float CameraZ = -5, CameraFar = 11;
    const float Breath = 0.1f, NormalZoom = 0.5f, LargestPinch = 0.03f, PointsPerDragUnit = 100;

    [FromTemplate] float minZoomY = 5, maxZoomY = 2, minZoomSize = 10, maxZoomSize = 2;
    [FromTemplate] float makeupCameraY = 2, makeupZoomSize = 3.8f, makeupChest = 1.5f;
    [FromTemplate] float bodyScaleCameraY = 2.9f, bodyScaleZoomSize = 6.25f;
    [FromTemplate] Vector2 minCameraOffset = new(-2), maxCameraOffset = new(2), defaultCameraOffset = new(0, 1);

    float currentZoom = NormalZoom;

    /// <summary>Where the player has moved the zoom's camera. Until then it follows the outfit.</summary>
    Vector2? currentCameraOffset;
    Tween? cameraMove;

    /// <summary>Runs from the last step of a zoom until the avatars have landed.</summary>
    Tween? zoomWait;

    /// <summary>The zoom mode.</summary>
    public bool EnablePinch { get; set; }

    /// <summary>The zoom looks up at a tall hat. Otherwise it keeps the shoes in view.</summary>
    public bool ShowsHat { get; set; } = true;

    /// <summary>Faces and heights have cameras of their own, whatever the mode.</summary>
    bool IsZoomed => EnablePinch && !IsMakeupState && currentSelectType != SelectType.BodyScale;

    /// <summary>Where the camera belongs, with its size as Z.</summary>
    Vector3 Framing
    {
        get
        {
            if (IsMakeupState)
            {
                var chest = makeupCameraY - makeupChest;
                return new(0, chest + makeupChest * HatShrink, makeupZoomSize * HatShrink);
            }
            if (currentSelectType == SelectType.BodyScale) return new(0, bodyScaleCameraY, bodyScaleZoomSize);

            var planned = new Vector3(0, float.Lerp(minZoomY, maxZoomY, currentZoom), float.Lerp(minZoomSize, maxZoomSize, currentZoom));
            return IsZoomed ? planned + new Vector3(CameraOffset, 0) : Widened(planned);
        }
    }

    Vector2 CameraOffset => currentCameraOffset ?? defaultCameraOffset + HatRise * Vector2.UnitY;

    /// <summary>How much higher than usual the zoom looks, so that its panel shows the whole hat.</summary>
    float HatRise =>
        ShowsHat ? HatAbove(maxZoomY + defaultCameraOffset.Y + maxZoomSize * (2 * maxGestureHeight / avorinImage.Box.Rect.Height - 1)) : 0;

    /// <summary>How much more than usual the face's camera shows from the chest up, so that a tall hat sways within the panel.</summary>
    float HatShrink
    {
        get
        {
            float bottom = avorinImage.Box.Corner(0).Y, height = avorinImage.Box.Corner(1).Y - bottom;
            var top = makeupCameraY + makeupZoomSize * (2 * (makeupBackground.Box.Corner(1).Y - bottom) / height - 1);
            return 1 + HatAbove(top) / (top - makeupCameraY + makeupChest);
        }
    }

    /// <summary>Shows as much more, from the ground up, as it takes to keep the avatars and all that they wear in the picture.</summary>
    Vector3 Widened(Vector3 planned)
    {
        if (figureSpace == null) return planned;

        Vector2 corner = avorinImage.Box.Corner(0).Flat(), size = avorinImage.Box.Corner(2).Flat() - corner;
        var end = planned.Flat() + (figureSpace.Corner(2).Flat() - corner - size / 2) * 2 * planned.Z / size.Y;
        var figures = avatars.Zip(Places).Where((_, index) => TakesPart(index))
            .Select(each => (each.Second.Place.Flat(), each.Second.Scale, each.First.Entity.Reach));
        var fit = StageFit.Of([.. figures], end.X, end.Y);
        var ground = Places.Min(place => place.Place.Y);
        return new(-fit.Shift / fit.Scale, ground + (planned.Y - ground) / fit.Scale, planned.Z / fit.Scale);
    }

    /// <summary>How far a tall hat of the selected avatars rises above this height.</summary>
    float HatAbove(float top)
    {
        var figures = avatars.Zip(Places, (avatar, place) => (Feet: place.ZoomPosition.Flat(), place.Scale, avatar.Entity.Reach))
            .Where((_, index) => IsSelected(index)).ToList();
        return (top - figures[0].Feet.Y) * (1 / StageFit.Of(figures, top: top).Scale - 1);
    }

    /// <summary>Takes the camera to where the outfit wants it now, unless the player has moved it. It doesn't follow every breath.</summary>
    public void FollowOutfit()
    {
        if (AnimationPlaying || Vector3.Distance(Framing, sceneCamera.Node.Position with { Z = sceneCamera.Size }) < Breath) return;

        StopCamera();
        cameraMove = TweenCamera(FadeTime);
    }

    /// <param name="isPelorinAnimation">Also moves the avatars, which float on their way.</param>
    public void ChangeZoomMode(bool canZoom, bool isPelorinAnimation)
    {
        move?.Kill(complete: true);
        EnablePinch = canZoom;
        currentZoom = canZoom ? 1 : NormalZoom;
        StopCamera();
        cameraMove = TweenCamera(FadeTime);
        UpdatePanels();
        if (!isPelorinAnimation) return;

        PlaceAvatars();
        ShowAvatars();
        Float();
    }

    void PinchChange(float pow)
    {
        if (!IsZoomed) Wheeled.Raise(Math.Sign(pow));
        if (!IsZoomed || AnimationPlaying) return;

        currentCameraOffset = CameraOffset;
        currentZoom = Math.Clamp(currentZoom + Math.Clamp(pow, -LargestPinch, LargestPinch), 0, 1);
        PlaceCamera();
        Float();
    }

    void Scroll(Vector2 step)
    {
        if (!IsZoomed)
        {
            onScroll?.Invoke(step * PointsPerDragUnit);
            return;
        }

        currentCameraOffset = Vector2.Clamp(CameraOffset - step, minCameraOffset, maxCameraOffset);
        PlaceCamera();
    }

    void Float()
    {
        if (zoomWait == null) PlayAll(AnimationType.FloatingLoop, SlowBlend);
        zoomWait?.Kill();
        zoomWait = new Sequence(this).Delay(FadeTime).OnDone(() =>
        {
            zoomWait = null;
            if (!AnimationPlaying) PlayAll(AnimationType.Idle, SlowBlend);
        });
    }

    Tween TweenCamera(double seconds) =>
        Tween.Value(sceneCamera, sceneCamera.Node.Position with { Z = sceneCamera.Size }, Framing, seconds, Frame);

    void StopCamera() => cameraMove?.Kill();

    void PlaceCamera()
    {
        StopCamera();
        Frame(Framing);
    }

    void Frame(Vector3 framing)
    {
        sceneCamera.Node.Position = framing with { Z = CameraZ };
        sceneCamera.Size = framing.Z;
    }
}
