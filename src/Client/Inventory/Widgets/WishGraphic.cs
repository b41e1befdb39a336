namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;

/// <summary>The heart that shows how much the player wants an item.</summary>
public sealed class WishGraphic : Component
{
    [FromTemplate] Node noneImage = null!;
    [FromTemplate] Q7Image wishImage = null!;
    [FromTemplate] Node desireImage = null!;
    [FromTemplate] float alphaForSelectDesire = 0.35f;

    /// <summary>Hidden while there is no wish.</summary>
    [FromTemplate] Node? frame;

    SerialDisposable? following;

    public void Follow(Observable<WishType> wish) => (following ??= new SerialDisposable().AddTo(this)).Disposable = wish.Subscribe(Set);

    public void Set(WishType type)
    {
        frame?.Active = type != WishType.None;
        noneImage.Active = type == WishType.None;
        wishImage.Node.Active = type == WishType.Wish;
        desireImage.Active = type == WishType.Desire;
    }

    /// <summary>Fades the plain wish, for screens on which desired items are chosen.</summary>
    public void ChangeWishImage() => wishImage.Color = wishImage.Color with { A = alphaForSelectDesire };

    public void ResetWishImage() => wishImage.Color = wishImage.Color with { A = 1 };
}
