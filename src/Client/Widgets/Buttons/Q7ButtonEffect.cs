namespace Varnel.Ostrel;

/// <summary>Names what a button stands for, and lights its badge while there is news for it.</summary>
public abstract class Q7ButtonEffect<T> : Component where T : struct, Enum
{
    readonly HashSet<NoticeType> activeTypes = [];

    [FromTemplate] public T Type { get; private set; }

    /// <summary>The news that light the badge.</summary>
    [FromTemplate] public NoticeType[] BadgeKeys { get; private set; } = [];
    [FromTemplate] Node? badgeObject;

    /// <summary>What pales while the feature is locked.</summary>
    [FromTemplate] Image? icon;
    [FromTemplate] Label? label;
    [FromTemplate] Material? lockedMaterial;
    [FromTemplate] Color lockedColor;
    Color? openColor;
    IReadOnlyList<Badge>? badges;

    public Q7Button Button => field ??= Node.Get<Q7Button>()!;

    public bool IsActive() => badgeObject is { Active: true };

    /// <summary>Greys the button of a locked feature. It still takes taps, to which the feature answers how it opens.</summary>
    public void ShowLock(bool isOpen)
    {
        if (icon == null || label == null) return;

        // A button that is switched off comes back to the look that it last noted.
        var wasInteractable = Button.Interactable;
        Button.Interactable = true;
        openColor ??= label.Color;
        icon.Material = isOpen ? null : lockedMaterial;
        label.Color = isOpen ? openColor.Value : lockedColor;
        Button.FindChildImage();
        Button.FindChildText();
        Button.Interactable = wasInteractable;
    }

    public void SetBadgeActive(bool active)
    {
        if (badgeObject != null) badgeObject.Active = active;
    }

    public void SetBadgeActive(Func<NoticeType, bool> exists)
    {
        activeTypes.Clear();
        activeTypes.UnionWith(BadgeKeys.Where(exists));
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

    void UpdateBadge()
    {
        SetBadgeActive(activeTypes.Count > 0);
        foreach (var badge in badges ??= badgeObject?.Below<Badge>(sleeping: true) ?? [])
            badge.Show(isWaiting: activeTypes.Any(type => type.IsWaiting()));
    }
}
