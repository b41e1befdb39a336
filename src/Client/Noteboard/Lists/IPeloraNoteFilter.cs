namespace Varnel.Ostrel.Noteboard;

/// <summary>The bar above a list of pages: it shows the filter and reports taps on its four buttons.</summary>
public interface IPeloraNoteFilter
{
    PeloraNoteFilterData FilterData { get; }
    Observable<Unit> SelectSearchObservable { get; }
    Observable<Unit> SelectSortTypeObservable { get; }
    Observable<Unit> SelectRangeTypeObservable { get; }
    Observable<Unit> SelectCategoryObservable { get; }
}
