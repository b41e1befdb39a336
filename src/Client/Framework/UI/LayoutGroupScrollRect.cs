namespace Corvel.UI;

/// <summary>The base of every list. It lies on the scroll view whose content holds the layout.</summary>
public abstract class LayoutGroupScrollRect : Component
{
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

    /// <summary>What fits its view stands still, at its beginning.</summary>
    protected virtual void OnChangeEffectiveScroll(bool effective)
    {
        ScrollRect.Enabled = effective;
        if (!effective) ScrollRect.Normalized = new(0, 1);
    }
}
