namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;

/// <summary>The favourite switch that stands above the closet while an item is chosen.</summary>
[Screen(SubLayerType.ToggleFavoriteItemLayer, LayerType.Middle)]
public sealed class ToggleFavoriteItemLayer : AbstractSubLayer
{
    [FromTemplate] Box panel = null!;
    [FromTemplate] Q7Toggle favoriteToggle = null!;

    readonly SerialDisposable following = new();
    Action? toggle;
    bool followsHeight;

    public override bool IgnoreBack => true;

    /// <param name="onChange">Runs now and at each change, also when the server has refused one.</param>
    public void Follow(IUserWishlistModel wishlist, string itemId, Action onChange)
    {
        toggle = () => wishlist.ToggleFavorite(itemId);
        following.Disposable = wishlist.GetFavoriteItemProperty(itemId).Subscribe(isFavorite =>
        {
            favoriteToggle.SetIsOnWithoutNotify(isFavorite);
            onChange();
        });
    }

    /// <param name="height">Of the list below. Without the animation the panel stays where it is.</param>
    public void Setup(float height, bool shouldPlayAnimation)
    {
        if (!shouldPlayAnimation) return;

        panel.Shift = RestAbove(height) with { X = panel.Rect.Width };
        panel.TweenShift(RestAbove(height), 0.2);
    }

    /// <summary>Also follows the list's height, the first one that it was given.</summary>
    public void Setup(ReadOnlyReactiveProperty<float> height, bool shouldPlayAnimation)
    {
        Setup(height.CurrentValue, shouldPlayAnimation);
        if (followsHeight) return;

        followsHeight = true;
        height.Skip(1).Subscribe(value => panel.TweenShift(RestAbove(value), 0.1)).AddTo(this);
    }

    protected override void OnCreate()
    {
        following.AddTo(this);
        favoriteToggle.Changed.Subscribe(_ => toggle?.Invoke()).AddTo(this);
    }

    Vector2 RestAbove(float height) => new(0, panel.Rect.Height + height);
}
