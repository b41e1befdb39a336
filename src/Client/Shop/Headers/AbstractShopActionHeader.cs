namespace Varnel.Ostrel.Shop;

/// <summary>A button in the header that belongs to the theme on show.</summary>
public abstract class AbstractShopActionHeader : LendingHeader
{
    [FromTemplate] Q7Button button = null!;

    public Observable<Unit> Clicked => button.Clicked;
}
