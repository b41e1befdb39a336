namespace Varnel.Ostrel.Dressup;

public static class FlickExtension
{
    /// <summary>A list that is flung up or down mustn't turn the page, however the finger slants.</summary>
    public static bool IsSideways(this Vector2 flick) => Math.Abs(flick.X) > 2 * Math.Abs(flick.Y);

    /// <summary>Flicks to the left and to the right, as unit vectors.</summary>
    public static Observable<Vector2> Sideways(this FlickGesture gesture) =>
        gesture.Ended.Where(_ => gesture.Flick.IsSideways()).Select(_ => new Vector2(Math.Sign(gesture.Flick.X), 0));
}
