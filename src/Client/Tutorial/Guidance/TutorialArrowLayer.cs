namespace Varnel.Ostrel.Tutorial;

/// <summary>A bobbing arrow that points down. It lets taps through, and the back key does nothing while it shows.</summary>
[Screen(SubLayerType.TutorialArrow, LayerType.Middle, LayerStyle.Fade, Overlap = true)]
public sealed class TutorialArrowLayer : AbstractSubLayer
{
    public void SetPosition(Vector3 position, int offsetY, bool upSideDown)
    {
        Box.WorldPosition = position;
        Box.Shift += new Vector2(0, offsetY);
        Flip(upSideDown);
    }

    public void SetLeftAndRight(Vector3 position, int offsetLeft)
    {
        Box.WorldPosition = position;
        Box.Shift -= new Vector2(offsetLeft, 0);
        Box.Angles = new(0, 0, 90);
    }

    /// <param name="worldPosition">A point that the main camera sees.</param>
    public void SetWorldPosition(Vector2 worldPosition, Vector2 canvasResolution, bool upSideDown)
    {
        var viewport = Screen.PointOf(Camera.Main, new(worldPosition, 0)) / new Vector2(Screen.Width, Screen.Height);
        Box.Shift = (viewport - new Vector2(0.5f)) * canvasResolution;
        Flip(upSideDown);
    }

    protected override void OnBack(BackReason reason) { }

    void Flip(bool upSideDown)
    {
        if (upSideDown) Box.Scale = new(1, -1, 1);
    }
}
