namespace Varnel.Ostrel.Items;

/// <summary>A sheet from below that is as high as what it scrolls, up to a limit.</summary>
[Screen(LayerStyle.Sheet)]
public abstract class ItemSheetLayer : AbstractSubLayer
{
    [FromTemplate] float maxHeight;
    [FromTemplate] ScrollView scrollRect = null!;

    protected void FitHeight()
    {
        Layout.Now(SelfTransform);
        var around = SelfTransform.Rect.Height - scrollRect.Box.Rect.Height;
        SelfTransform.Grow = SelfTransform.Grow with { Y = Math.Min(maxHeight, around + scrollRect.Content.Rect.Height) };
    }
}
