namespace Corvel.UI;

/// <summary>The base of every list. It lies on the scroll view whose content holds the layout.</summary>
public abstract class LayoutGroupScrollRect : Component
{
    const int MostScrollPasses = 8;
    const double SlideBackTime = 0.3;

    protected ScrollView ScrollRect => field ??= Node.Get<ScrollView>()!;
    protected LayoutGroup LayoutGroup => field ??= ScrollRect.Content.Get<LayoutGroup>()!;

    protected override void OnCreate() => LayoutGroup.ChangeEffectiveScroll.Subscribe(OnChangeEffectiveScroll).AddTo(this);

    /// <summary>Shows elements by copies of a template, which is itself hidden.</summary>
    /// <param name="wire">Prepares a new copy before it shows its first element.</param>
    /// <param name="clear">Begins with new copies.</param>
    protected void Initialize<T>(int elementCount, T template, Action<T> wire, bool clear = false) where T : Component, IListItem
    {
        template.Node.Active = false;
        if (clear) LayoutGroup.InitializeToClear(ScrollRect.Horizontal, Box, elementCount, template.Box.Rect.Size, Create);
        else LayoutGroup.Initialize(ScrollRect.Horizontal, Box, elementCount, template.Box.Rect.Size, Create);

        IListItem Create()
        {
            var item = template.Clone(LayoutGroup.Node);
            wire(item);
            return item;
        }
    }

    /// <summary>Goes to a <see cref="LayoutGroup.TopElement"/>, or as near to it as the list's end allows.</summary>
    protected void ScrollTo(float element)
    {
        var content = ScrollRect.Content;
        var index = (int)element;
        ScrollRect.Velocity = Vector2.Zero;

        // Rows get their true heights as they come into view, which moves the goal.
        for (var pass = 0; pass < MostScrollPasses; pass++)
        {
            var end = Math.Max(0, content.Rect.Height - Box.Rect.Height);
            var place = LayoutGroup.GetContentPos(index);
            var goal = place == default ? end : Math.Min(end, -place.Y + (element - index) * place.Height);
            if (pass > 0 && Math.Abs(goal - content.Shift.Y) < 0.5f) return;

            content.Shift = content.Shift with { Y = goal };
            LayoutGroup.Fill();
        }
    }

    /// <summary>What has come to fit its view slides back to its beginning, and stands still.</summary>
    protected void SlideBackUnless(bool effective)
    {
        ScrollRect.Enabled = effective;
        Tween.Kill(ScrollRect.Content);
        if (!effective) ScrollRect.Content.TweenShiftY(0, SlideBackTime).Ease(Ease.OutQuart);
    }

    /// <summary>What fits its view stands still, at its beginning.</summary>
    protected virtual void OnChangeEffectiveScroll(bool effective)
    {
        ScrollRect.Enabled = effective;
        if (!effective) ScrollRect.Normalized = new(0, 1);
    }
}
