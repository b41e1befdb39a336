namespace Varnel.Ostrel;

/// <summary>Names what a button stands for, and lights its badge while there is news for it.</summary>
public abstract class Q7ButtonEffect<T> : Component where T : struct, Enum
{
    readonly HashSet<NoticeType> activeTypes = [];

    [FromTemplate] public T Type { get; private set; }

    /// <summary>The news that light the badge.</summary>
    [FromTemplate] public NoticeType[] BadgeKeys { get; private set; } = [];
    [FromTemplate] Node? badgeObject;

    public Q7Button Button => field ??= Node.Get<Q7Button>()!;

    public bool IsActive() => badgeObject is { Active: true };

    public void SetBadgeActive(bool active)
    {
        if (badgeObject != null) badgeObject.Active = active;
    }

    public void SetBadgeActive(Func<NoticeType, bool> exists)
    {
        foreach (var key in BadgeKeys) UpdateBadge(exists(key), key);
        UpdateBadge();
    }

    /// <summary>Follows the news from now on.</summary>
    public void SubscribeNotice(Func<NoticeType, bool> exists, Observable<NoticeType> add, Observable<NoticeType> remove)
    {
        if (badgeObject == null) return;

        SetBadgeActive(exists);
        add.Subscribe(type => UpdateBadge(true, type)).AddTo(this);
        remove.Subscribe(type => UpdateBadge(false, type)).AddTo(this);
    }

    void UpdateBadge(bool active, NoticeType type)
    {
        if (!BadgeKeys.Contains(type)) return;

        if (active) activeTypes.Add(type);
        else activeTypes.Remove(type);
        UpdateBadge();
    }

    void UpdateBadge() => SetBadgeActive(activeTypes.Count > 0);
}
