namespace Varnel.Ostrel.Events;

using static BivarsTourModel;

/// <summary>The map, as a list of pages. The first levels lie at its bottom.</summary>
public sealed class BivarsTourLayout : LayoutGroupScrollRect
{
    const double ScrollTime = 2;

    /// <summary>How far the view lies below a page's top for each of its levels, so that the level comes near the middle.</summary>
    static readonly float[] Shifts = [375, 187.5f, 0, -375];

    [FromTemplate] BivarsTourLayoutItem pageTemplate = null!;

    int pageCount;

    /// <param name="avatars">The picture of the pair.</param>
    public void Setup(int pageCount, Func<int, RewardLayoutData[]> getData, Action<RewardTap> onSelectItem, RenderTarget avatars)
    {
        this.pageCount = pageCount;
        Initialize(pageCount, pageTemplate, page => page.Initialize(getData, onSelectItem, avatars));
    }

    public void UpdateLayout(int pageCount) => LayoutGroup.ForceUpdate(this.pageCount = pageCount);

    /// <summary>Brings a level into view. A drag ends the glide.</summary>
    public void UpdateScrollPos(int currentLevel, bool isInstant, float offset)
    {
        var (page, place) = Math.DivRem(Math.Max(1, currentLevel) - 1, LevelsPerPage);
        var index = Math.Max(0, pageCount - 1 - page);
        var top = Math.Abs(LayoutGroup.GetContentPos(index).Y);
        var bottom = Math.Abs(LayoutGroup.GetContentPos(pageCount - 1).Y);
        var target = Math.Clamp(top + (index == 0 ? 0 : Shifts[place]) + offset, 0, bottom);

        var content = ScrollRect.Content;
        Tween.Kill(content);
        if (isInstant) content.Shift = content.Shift with { Y = target };
        else _ = content.TweenShiftY(target, ScrollTime).Ease(Ease.OutCubic);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ScrollRect.Moved.Where(_ => ScrollRect.Dragging).Subscribe(_ => Tween.Kill(ScrollRect.Content)).AddTo(this);
    }
}
