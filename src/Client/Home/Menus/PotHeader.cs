namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Settings;

/// <summary>
/// The row of menu buttons at the top of the room, and below it those that show only while they have news.
/// A more urgent notice hides the badges of lesser ones.
/// </summary>
[Screen(SubLayerType.PotHeader, LayerType.Back, LayerStyle.Side)]
public sealed class PotHeader : AbstractSubLayer
{
    const int ColumnLength = 3;

    static readonly Dictionary<NoticeType, NoticeType[]> ExclusiveGroups = new()
    {
        [NoticeType.QuestClear] = [NoticeType.MissionClear, NoticeType.QuestSpecialClear, NoticeType.Quest],
        [NoticeType.MissionClear] = [NoticeType.QuestSpecialClear, NoticeType.Quest],
        [NoticeType.QuestSpecialClear] = [NoticeType.Quest, NoticeType.QuestSpecial],
        [NoticeType.VoziYellReceive] = [NoticeType.VoziYellSend],
    };

    /// <summary>Holds columns of the buttons that show only while they have news.</summary>
    [FromTemplate] Node badges = null!;

    IUserNoticeModel notice = null!;
    bool isTutorial;

    public override bool IgnoreBack => true;

    IReadOnlyList<MainMenuButtonEffect> ButtonEffects => field ??= Node.Below<MainMenuButtonEffect>(sleeping: true);

    public void Setup(IUserNoticeModel notice, Action<MainMenuType> buttonAction)
    {
        this.notice = notice;
        notice.AddSubject.Merge(notice.RemoveSubject).Where(_ => !isTutorial).Subscribe(_ => UpdateBadge()).AddTo(this);
        foreach (var effect in ButtonEffects)
            effect.Button.Clicked.Subscribe(_ => buttonAction(effect.Type)).AddTo(this);
        UpdateBadge();
    }

    public void UpdateBadge()
    {
        var hidden = ExclusiveGroups.Where(group => notice.Exists(group.Key)).SelectMany(group => group.Value).ToHashSet();
        foreach (var effect in ButtonEffects)
        {
            var wasActive = effect.IsActive();
            effect.SetBadgeActive(key => !hidden.Contains(key) && notice.Exists(key));

            if (!wasActive && effect.IsActive() && effect.Node.Parent?.Parent == badges) Append(effect.Node);
        }
    }

    public MainMenuButtonEffect? GetButton(NoticeType key) => ButtonEffects.FirstOrDefault(effect => effect.BadgeKeys.Contains(key));

    public bool IsShowButton(NoticeType key) => GetButton(key)?.IsActive() == true;

    public void SetActiveBadge(NoticeType key)
    {
        if (GetButton(key) is not { } effect) return;

        effect.Button.Interactable = true;
        effect.SetBadgeActive(true);
    }

    /// <summary>Switches all badges and buttons off until <see cref="EndTutorial"/>, but for one that is lit meanwhile.</summary>
    public void SetTutorial()
    {
        isTutorial = true;
        EnableButtons(false);
        foreach (var effect in ButtonEffects) effect.SetBadgeActive(false);
    }

    public void EndTutorial()
    {
        isTutorial = false;
        EnableButtons(true);
        UpdateBadge();
    }

    /// <summary>Puts a button below those that are there already, since a finger may be on its way to one of them.</summary>
    void Append(Node button)
    {
        var free = badges.Children.First(column => column.Children.Count(one => one.Active && one != button) < ColumnLength);
        button.SetParent(free);
        button.Index = free.Children.Count;
    }

    void EnableButtons(bool enable)
    {
        foreach (var effect in ButtonEffects) effect.Button.Interactable = enable;
    }
}
