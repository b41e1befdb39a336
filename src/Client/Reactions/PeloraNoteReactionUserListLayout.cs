namespace Varnel.Ostrel.Reactions;

/// <summary>The players who have given one stamp, as far as they are loaded.</summary>
public sealed class PeloraNoteReactionUserListLayout : LayoutGroupScrollRect
{
    [FromTemplate] Q7ScrollRect scroll = null!;
    [FromTemplate] PeloraNoteReactionUserLayout itemTemplate = null!;

    readonly List<PeloraNoteReactionUserData> users = [];

    public IReadOnlyList<PeloraNoteReactionUserData> Users => users;
    public Observable<Unit> MoreLoadObservable => scroll.MoreLoad;
    public Signal<PeloraNoteReactionUserData> VisitSubject { get; } = new();
    public Signal<PeloraNoteReactionUserData> ProfileSubject { get; } = new();

    public void Clear()
    {
        users.Clear();
        Initialize(0, itemTemplate, row => row.Setup(this));
        scroll.Normalized = new(0, 1);
    }

    /// <summary>A stamp given meanwhile shifts the slices, so that somebody may come twice.</summary>
    public void Add(IEnumerable<PeloraNoteReactionUserData> more)
    {
        users.AddRange(more.ExceptBy([.. users.Select(user => user.Mycode)], user => user.Mycode));
        LayoutGroup.SetCount(users.Count);
    }
}
