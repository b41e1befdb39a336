/*
 * Lists ended themes in a sheet, with a button for the filter and a mark that tells whether one is
 * set. It loads nothing itself: a pull past the end calls onMore, and the owner passes the themes
 * in by InitTheme.
 */
namespace Varnel.Ostrel.Shop;

/// <summary>The themes that have ended. Pulling past the end asks for more.</summary>
[Screen(SubLayerType.LootboxThemeClosed, LayerType.Middle, LayerStyle.Sheet)]
public sealed class LootboxThemeListClosed : ThemeSheet
{
    [FromTemplate] Q7Button filterButton = null!;
    [FromTemplate] Node filterMark = null!;
    [FromTemplate] Q7ScrollRect scroll = null!;

    Action? onClose, onMore, onSortButtonDown;

    public void Setup(Action onClose, Action onMore, Action onSortButtonDown)
    {
        this.onClose = onClose;
        this.onMore = onMore;
        this.onSortButtonDown = onSortButtonDown;
    }

    public void InitTheme(ThemeListUpdateParam param, bool isFiltered)
    {
        Updater.InitTheme(param);
        filterMark.Active = isFiltered;
    }

    protected override Task OnOpen()
    {
        scroll.MoreLoad.Subscribe(_ => onMore?.Invoke()).AddTo(this);
        filterButton.Clicked.Subscribe(_ => onSortButtonDown?.Invoke()).AddTo(this);
        return base.OnOpen();
    }

    protected override void OnLeave()
    {
        // The owner hears of it first, then the sheet closes itself, whereas LootboxThemeListTrial
        // leaves the closing to its owner.
        onClose?.Invoke();
        Close();
    }
}
