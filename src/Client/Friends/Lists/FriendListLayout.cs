namespace Varnel.Ostrel.Friends;

/// <summary>A list of players in the rows of its kind. Its rows never act: each button is reported with the row's index.</summary>
public sealed class FriendListLayout : LayoutGroupScrollRect
{
    [FromTemplate] Q7ScrollRect scroll = null!;
    [FromTemplate] List<ListTemplate> kinds = [];
    [FromTemplate] Node noDataParent = null!;

    /// <summary>In place of a list's own empty view, when a search or filter has left nobody.</summary>
    [FromTemplate] Node noMatchTemplate = null!;

    /// <summary>In place of rows that couldn't be loaded.</summary>
    [FromTemplate] Node missingTemplate = null!;

    /// <summary>The hints of the two searches, before anything has been searched.</summary>
    [FromTemplate] Box? descProfile;
    [FromTemplate] Node? descFriend;

    readonly Signal<Unit> randomVisit = new(), openNote = new(), reload = new();
    ListTemplate kind = null!;
    Insets? defaultPadding;
    Node? noDataObject;
    FriendListType listType;
    bool isSearch, isMissing;
    Func<int, LayoutData?> getElement = null!;
    Func<bool>? mayVisit;
    Func<string?>? getTreeName;

    /// <summary>The list has been pulled past its end; once a drag.</summary>
    public Observable<Unit> MoreLoadObservable => scroll.MoreLoad;

    public Observable<Unit> RandomVisitObservable => randomVisit;
    public Observable<Unit> OpenNoteObservable => openNote;
    public Observable<Unit> ReloadObservable => reload;

    /// <summary>Builds the list anew and shows its top.</summary>
    /// <param name="isSearch">A text or a filter narrows the list.</param>
    /// <param name="getElement">Answers null for an index without a row.</param>
    public void Setup(
        int count, FriendListType listType, float paddingTop, bool isSearch, Func<int, LayoutData?> getElement,
        Action<int, FriendActionType> buttonAction, Func<bool>? isReleaseQuenletMasterProgress = null, Func<string?>? getTreeName = null,
        bool isMissing = false)
    {
        kind =
            kinds.Find(kind => kind.Types.Contains(listType)) ?? throw new ArgumentException($"No rows for {listType}", nameof(listType));
        this.listType = listType;
        this.isSearch = isSearch;
        this.isMissing = isMissing;
        this.getElement = getElement;
        this.getTreeName = getTreeName;
        mayVisit = isReleaseQuenletMasterProgress;

        var padding = defaultPadding ??= LayoutGroup.Padding;
        LayoutGroup.Padding = padding with { Top = padding.Top + paddingTop };
        Initialize(count, kind.ItemTemplate, row => row.Initialize(getElement, buttonAction, listType), clear: true);
        scroll.Velocity = Vector2.Zero;
        scroll.Content.Shift = Vector2.Zero;
        SetNoData(count);
    }

    public void UpdateSource(int count)
    {
        LayoutGroup.ForceUpdate(count);
        // Whoever has been found and asked leaves the list. The player isn't told then that nobody was found.
        if (listType is FriendListType.Search or FriendListType.ProfileSearch) isSearch = false;
        SetNoData(count);
    }

    /// <summary>Once, before the first <see cref="Setup"/>.</summary>
    public void SetOffsetPadding(int top, int bottom) =>
        defaultPadding = LayoutGroup.Padding with { Top = LayoutGroup.Padding.Top + top, Bottom = LayoutGroup.Padding.Bottom + bottom };

    /// <summary>It keeps giving way to the finger also when all rows fit.</summary>
    protected override void OnChangeEffectiveScroll(bool effective) { }

    void SetNoData(int count)
    {
        descProfile?.Active = listType == FriendListType.ProfileSearch && getElement(0)?.Type == LayoutType.Header;
        descFriend?.Active = listType == FriendListType.Search && count == 0 && !isSearch;
        noDataObject?.Destroy();
        var template = isMissing ? missingTemplate
            : isSearch && listType != FriendListType.Tree ? noMatchTemplate
            : kind.NodataTemplate;
        noDataObject = count > 0 ? null : template?.Clone(noDataParent);
        if (noDataObject?.Get<NoDataView>() is not { } view) return;

        if (isMissing) view.SetupNoData(treeName: "", () => reload.Raise(Unit.Default));
        else if (listType == FriendListType.Tree) view.SetupNoData(getTreeName?.Invoke() ?? "", () => openNote.Raise(Unit.Default));
        else view.SetupNoData(mayVisit?.Invoke() ?? false, () => randomVisit.Raise(Unit.Default));
    }

    sealed class ListTemplate
    {
        [FromTemplate] public FriendListType[] Types { get; init; } = [];
        [FromTemplate] public FriendListLayoutItem ItemTemplate { get; init; } = null!;
        [FromTemplate] public Node? NodataTemplate { get; init; }
    }
}
