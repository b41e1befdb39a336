namespace Varnel.Ostrel.Presents;

/// <summary>The rows of the gift box.</summary>
public sealed class GiftboxListLayout : LayoutGroupScrollRect
{
    [FromTemplate] GiftboxListLayoutItem rowTemplate = null!;

    public IReadOnlyList<GiftboxData> Source { get; private set; } = [];
    public Signal<GiftboxData> Opened { get; } = new();
    public Signal<GiftboxData> ItemTapped { get; } = new();
    public Signal<string> ProfileTapped { get; } = new();

    public void UpdateSource(IReadOnlyList<GiftboxData> gifts)
    {
        Source = gifts;
        LayoutGroup.ForceUpdate(gifts.Count);
    }

    /// <summary>Shows a gift's whole message, or cuts it again. The rows below make room.</summary>
    public void ToggleExpanded(GiftboxData gift)
    {
        gift.IsExpanded = !gift.IsExpanded;
        LayoutGroup.ForceUpdate(Source.Count);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Initialize(0, rowTemplate, row => row.Initialize(this));
    }

    protected override void OnChangeEffectiveScroll(bool effective) => SlideBackUnless(effective);
}
