namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Settings;

/// <summary>The row of menu buttons at the top of the room. A more urgent notice hides the badges of lesser ones.</summary>
[Screen(SubLayerType.PotHeader, LayerType.Back, LayerStyle.Side)]
public sealed class PotHeader : AbstractSubLayer
{
    static readonly Dictionary<NoticeType, NoticeType[]> ExclusiveGroups = new()
    {
        [NoticeType.QuestClear] = [NoticeType.MissionClear, NoticeType.QuestSpecialClear, NoticeType.Quest],
        [NoticeType.MissionClear] = [NoticeType.QuestSpecialClear, NoticeType.Quest],
        [NoticeType.QuestSpecialClear] = [NoticeType.Quest, NoticeType.QuestSpecial],
        [NoticeType.VoziYellReceive] = [NoticeType.VoziYellSend],
    };

    [FromTemplate] Node contentRoot = null!;

    IUserNoticeModel notice = null!;
    bool isTutorial;

    public override bool IgnoreBack => true;

    IReadOnlyList<MainMenuButtonEffect> ButtonEffects => field ??= contentRoot.Below<MainMenuButtonEffect>();

    public void Setup(IUserNoticeModel notice, Action<MainMenuType> buttonAction)
    {
        this.notice = notice;
        notice.AddSubject.Merge(notice.RemoveSubject).Where(_ => !isTutorial).Subscribe(_ => UpdateBadge()).AddTo(this);
        foreach (var effect in ButtonEffects) effect.Button.Clicked.Subscribe(_ => buttonAction(effect.Type)).AddTo(this);
        UpdateBadge();
    }

    public void UpdateBadge()
    {
        var hidden = ExclusiveGroups.Where(group => notice.Exists(group.Key)).SelectMany(group => group.Value);
        foreach (var effect in ButtonEffects) effect.SetBadgeActive(effect.BadgeKeys.Except(hidden).Any(notice.Exists));
    }

    public MainMenuButtonEffect? GetButton(NoticeType key) => ButtonEffects.FirstOrDefault(effect => effect.BadgeKeys.Contains(key));

    public bool IsShowButton(NoticeType key) => GetButton(key)?.IsActive() == true;

    public void SetActiveBadge(NoticeType key) => GetButton(key)?.SetBadgeActive(true);

    /// <summary>Switches all badges off until <see cref="EndTutorial"/>.</summary>
    public void SetTutorial()
    {
        isTutorial = true;
        foreach (var effect in ButtonEffects) effect.SetBadgeActive(false);
    }

    public void EndTutorial()
    {
        isTutorial = false;
        UpdateBadge();
    }
}
