namespace Varnel.Ostrel.Inventory;

/// <summary>The favourite switch that stands above the closet while an item is chosen.</summary>
[Screen(SubLayerType.ToggleFavoriteItemLayer, LayerType.Middle)]
public sealed class ToggleFavoriteItemLayer : AbstractSubLayer
{
    [FromTemplate] Box panel = null!;
    [FromTemplate] Q7Toggle favoriteToggle = null!;

    Action<bool>? onToggleFavorite;
    bool followsHeight;

    public override bool IgnoreBack => true;

    /// <param name="height">Of the list below. Without the animation the panel stays where it is.</param>
    public void Setup(float height, bool isFavorite, bool shouldPlayAnimation, Action<bool> onToggleFavorite)
    {
        favoriteToggle.SetIsOnWithoutNotify(isFavorite);
        this.onToggleFavorite = onToggleFavorite;
        if (!shouldPlayAnimation) return;

        panel.Shift = RestAbove(height) with { X = panel.Rect.Width };
        panel.TweenShift(RestAbove(height), 0.2);
    }

    /// <summary>Also follows the list's height, the first one that it was given.</summary>
    public void Setup(ReadOnlyReactiveProperty<float> height, bool isFavorite, bool shouldPlayAnimation, Action<bool> onToggleFavorite)
    {
        Setup(height.CurrentValue, isFavorite, shouldPlayAnimation, onToggleFavorite);
        if (followsHeight) return;

        followsHeight = true;
        height.Skip(1).Subscribe(value => panel.TweenShift(RestAbove(value), 0.1)).AddTo(this);
    }

    protected override void OnCreate() => favoriteToggle.Changed.Subscribe(on => onToggleFavorite?.Invoke(on)).AddTo(this);

    Vector2 RestAbove(float height) => new(0, panel.Rect.Height + height);
}
