namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Settings;

/// <summary>
/// The row of menu buttons at the top of the room, and below it those that show only while they have news.
/// A more urgent notice hides the badges of lesser ones.
/// </summary>
[Screen(SubLayerType.PotHeader, LayerType.Back, LayerStyle.Side)]
public sealed class PotHeader : AbstractSubLayer
{
    const double MoveTime = 0.2;

    /// <summary>A toast that reaches this far down just clears the buttons.</summary>
    const float FreeHeight = 120;

    /// <summary>Further down lies the tree's balloon.</summary>
    const float LongestMove = 30;

    static readonly Dictionary<NoticeType, NoticeType[]> ExclusiveGroups = new()
    {
        [NoticeType.QuestClear] = [NoticeType.MissionClear, NoticeType.QuestSpecialClear, NoticeType.Quest],
        [NoticeType.MissionClear] = [NoticeType.QuestSpecialClear, NoticeType.Quest],
        [NoticeType.QuestSpecialClear] = [NoticeType.Quest, NoticeType.QuestSpecial],
        [NoticeType.VoziYellReceive] = [NoticeType.VoziYellSend],
    };

    [FromTemplate] Group contentRoot = null!;

    /// <summary>The buttons that show only while they have news.</summary>
    [FromTemplate] Group badges = null!;

    IUserNoticeModel notice = null!;
    bool isTutorial;
    float toastHeight;

    public override bool IgnoreBack => true;

    IReadOnlyList<MainMenuButtonEffect> ButtonEffects => field ??= Node.Below<MainMenuButtonEffect>(sleeping: true);

    public void Setup(IUserNoticeModel notice, Action<MainMenuType> buttonAction)
    {
        this.notice = notice;
        notice.AddSubject.Merge(notice.RemoveSubject).Where(_ => !isTutorial).Subscribe(_ => UpdateBadge()).AddTo(this);
        foreach (var effect in ButtonEffects)
            effect.Button.Clicked.Subscribe(_ => buttonAction(isTutorial ? effect.Type : effect.TargetFor(notice.Exists))).AddTo(this);
        UpdateBadge();
    }

    public void UpdateBadge()
    {
        var hidden = ExclusiveGroups.Where(group => notice.Exists(group.Key)).SelectMany(group => group.Value).ToHashSet();
        foreach (var effect in ButtonEffects)
        {
            var wasActive = effect.IsActive();
            effect.SetBadgeActive(key => !hidden.Contains(key) && notice.Exists(key));

            // A finger may be on its way to one that is there already.
            if (!wasActive && effect.IsActive() && effect.Node.Parent == badges.Node) effect.Node.Index = badges.Node.Children.Count;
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

    /// <summary>
    /// Toasts come where the buttons are. Those move below a low one and can still be tapped; before a high one they fade.
    /// </summary>
    public void MakeRoomForToast(float toastHeight)
    {
        this.toastHeight = toastHeight;
        MakeWay();
    }

    /// <summary>Switches all badges and buttons off until <see cref="EndTutorial"/>, but for one that is lit meanwhile.</summary>
    public void SetTutorial()
    {
        isTutorial = true;
        EnableButtons(false);
        foreach (var effect in ButtonEffects) effect.SetBadgeActive(false);
        MakeWay();
    }

    public void EndTutorial()
    {
        isTutorial = false;
        EnableButtons(true);
        UpdateBadge();
        MakeWay();
    }

    void EnableButtons(bool enable)
    {
        foreach (var effect in ButtonEffects) effect.Button.Interactable = enable;
    }

    /// <summary>During a guide the buttons stay, or its arrow would point at nothing.</summary>
    void MakeWay()
    {
        var way = isTutorial ? 0 : Math.Max(toastHeight - FreeHeight, 0);
        var stays = way <= LongestMove;
        Tween.Kill(contentRoot);
        Tween.Kill(contentRoot.Box);
        // Those that the toast doesn't cover would take, unseen, taps that are meant for the room.
        badges.TakesHits = stays;
        // Before a toast that greets the player, the buttons would come in only to fade again.
        contentRoot.TweenAlpha(stays ? 1 : 0, stays || IsStill ? MoveTime : 0);
        contentRoot.Box.TweenShiftY(stays ? -way : 0, MoveTime);
    }
}
