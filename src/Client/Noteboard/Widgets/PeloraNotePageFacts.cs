namespace Varnel.Ostrel.Noteboard;

/// <summary>A page's category in its colour, who may see the page, and when it was written.</summary>
public sealed class PeloraNotePageFacts : Component
{
    [FromTemplate] Image category = null!;
    [FromTemplate] Label categoryText = null!, rangeText = null!, createTimeText = null!;

    /// <summary>The categories take them in turn, by id.</summary>
    [FromTemplate] List<Tint> tints = [];

    /// <param name="isMasked">Only the category is shown.</param>
    public void Bind(PeloraNoteData page, CompositeDisposable bindings, bool isMasked = false)
    {
        rangeText.Node.Active = createTimeText.Node.Active = !isMasked;
        createTimeText.Text = PeloraNoteUtility.FormatTime(page.CreateTime);
        page.Range.Subscribe(range => rangeText.Text = PeloraNoteDefine.RangeTypeLabel.GetValueOrDefault(range, "")).AddTo(bindings);
        page.CategoryName.Subscribe(name =>
        {
            category.Node.Active = name != "";
            categoryText.Text = name;
        }).AddTo(bindings);
        page.CategoryId.Subscribe(id =>
        {
            var tint = tints[Math.Abs(id % tints.Count)];
            category.Color = tint.Ground;
            categoryText.Color = tint.Ink;
        }).AddTo(bindings);
    }

    sealed class Tint
    {
        [FromTemplate] public Color Ground { get; init; }
        [FromTemplate] public Color Ink { get; init; }
    }
}
