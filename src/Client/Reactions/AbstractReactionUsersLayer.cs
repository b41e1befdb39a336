namespace Varnel.Ostrel.Reactions;

using Varnel.Ostrel.Proto;

/// <summary>Shows who has put stamps on something, with a tab for each stamp.</summary>
public abstract class AbstractReactionUsersLayer : AbstractSubLayer
{
    [FromTemplate] PeloraNoteReactionTabLayout tabTemplate = null!;
    [FromTemplate] Box reactionButtonRoot = null!, selectLine = null!;
    [FromTemplate] PeloraNoteReactionUserListLayout listLayout = null!;

    readonly OrderedDictionary<ReactionType, PeloraNoteReactionTabLayout> tabs = [];
    readonly Signal<(ReactionType Type, int Offset)> more = new();
    ReactionType currentTabType;
    int nextOffset = -1;

    /// <summary>Asks for the users of a stamp from an offset on.</summary>
    public Observable<(ReactionType Type, int Offset)> MoreSubject => more;

    public Observable<PeloraNoteReactionUserData> VisitSubject => listLayout.VisitSubject;
    public Observable<PeloraNoteReactionUserData> ProfileSubject => listLayout.ProfileSubject;

    /// <summary>Builds the tabs and selects the first.</summary>
    public void Setup(ReactionList reactions)
    {
        var counts = reactions.GetReactionCounts().Where(pair => pair.Type != ReactionType.NoneReaction);
        foreach (var (tab, (type, count)) in tabTemplate.Repeat(counts))
        {
            tab.Setup(type, count, () => OnSelectTab(type));
            tabs[type] = tab;
        }
        if (tabs.Count > 0) OnSelectTab(tabs.GetAt(0).Key);
    }

    /// <summary>Takes the answer to <see cref="MoreSubject"/>, unless another tab or slice is wanted by now.</summary>
    /// <param name="users">Null if they were refused. Without a stamp's first users the screen closes.</param>
    public void AddData(ReactionType type, int offset, IEnumerable<PeloraNoteReactionUserData>? users, int next)
    {
        if (type != currentTabType || offset != nextOffset) return;

        if (users == null)
        {
            if (offset == 0) Close();
            return;
        }

        nextOffset = next;
        listLayout.Add(users);
    }

    public void UpdateReactionNum(ReactionType type, int count) => tabs.GetValueOrDefault(type)?.UpdateCountLabel(count);

    protected override Task OnOpen()
    {
        listLayout.MoreLoadObservable.Where(_ => nextOffset >= 0).Subscribe(_ => more.Raise((currentTabType, nextOffset))).AddTo(this);
        return base.OnOpen();
    }

    void OnSelectTab(ReactionType type)
    {
        if (type == currentTabType) return;

        var width = reactionButtonRoot.Rect.Width / tabs.Count;
        selectLine.Grow = selectLine.Grow with { X = width };
        selectLine.Shift = selectLine.Shift with { X = width * tabs.IndexOf(type) };

        currentTabType = type;
        nextOffset = 0;
        listLayout.Clear();
        more.Raise((type, nextOffset));
    }
}
