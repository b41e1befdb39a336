namespace Varnel.Ostrel.Shop;

/// <summary>What fills a list of themes.</summary>
public sealed record ThemeListUpdateParam(MainCategory Category, IReadOnlyList<ThemeItem> Infos, Action<ThemeItem> OnSelectTheme)
{
    /// <summary>The themes couldn't be loaded, which is not the same as none.</summary>
    public bool IsMissing { get; init; }

    /// <summary>How far the list is scrolled at first.</summary>
    public float CurrentPosition { get; init; }

    public Action<float>? OnChangePosition { get; init; }

    /// <summary>Rows show their themes' presents.</summary>
    public bool IsPresentView { get; init; }

    /// <summary>The store that the player waits for.</summary>
    public Observable<string> PremiumWaitId { get; init; } = Observable.Return("");

    public Action<string>? OnTapWait { get; init; }
    public Action? OnRefreshCount { get; init; }
    public bool IsPremiumNoteOpen { get; init; }

    /// <summary>A listed store is yet to open.</summary>
    public bool HasPremiumOpenShop { get; init; }
}
