namespace Varnel.Ostrel.Fleamarket;

/// <summary>A sheet of choices. Its close button, the back key and the curtain only close it.</summary>
public abstract class AbstractFleaMarketSheet : AbstractSubLayer
{
    /// <summary>The taps on a choice that closes the sheet.</summary>
    protected Observable<Unit> Choosing(Q7Button button) => button.Clicked.Where(_ => !IsClosing).Do(_ => Close());
}
