namespace Varnel.Ostrel.Inventory;

/// <summary>A banner with the name of the item just picked. It slides in, rests and goes, whatever comes after it.</summary>
[Screen(SubLayerType.DisplayItemName, LayerType.Middle, Overlap = true)]
public sealed class DiplayItemName : AbstractSubLayer
{
    const double MoveSeconds = 0.2, RestSeconds = 1.3;

    [FromTemplate] Box background = null!;
    [FromTemplate] Label nameText = null!;

    Tween? course;

    public override bool IgnoreBack => true;

    public void Setup(float height, string name)
    {
        nameText.Text = name;
        Layout.Now(background);
        background.Shift = new(background.Rect.Width, height);
        course = new Sequence(this)
            .Then(background.TweenShiftX(0, MoveSeconds))
            .Then(CanvasGroup!.TweenAlpha(0, MoveSeconds).Delay(RestSeconds))
            .Call(() => Close());
    }

    protected override Task OnClose(bool force)
    {
        course?.Kill();
        return base.OnClose(force);
    }
}
