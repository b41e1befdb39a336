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

    /// <summary>Slides in above what has this height, and follows it.</summary>
    public void Setup(ReadOnlyReactiveProperty<float> height)
    {
        panel.Shift = RestAbove(height.CurrentValue) with { X = panel.Rect.Width };
        panel.TweenShift(RestAbove(height.CurrentValue), 0.2);
        height.Skip(1).Subscribe(value => panel.TweenShift(RestAbove(value), 0.1)).AddTo(this);
    }

    protected override void OnCreate()
    {
        following.AddTo(this);
        favoriteToggle.Changed.Subscribe(_ => toggle?.Invoke()).AddTo(this);
    }

    Vector2 RestAbove(float height) => new(0, panel.Rect.Height + height);
}
