/*
 * Shows either a quest or a banner, since a refill can turn one into the other. Show switches
 * between the two halves and fits the row's own box to the one in use. A banner without an address
 * shrinks the row to nothing and returns false, which hides it.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>A daily quest, or the banner of the native SDK.</summary>
public sealed class QuestListLayoutItemDaily : QuestListLayoutItem
{
    [FromTemplate] Node frameDoing = null!;
    [FromTemplate] Node frameClear = null!;
    [FromTemplate] Node frameAllDoing = null!;
    [FromTemplate] Node frameAllClear = null!;
    [FromTemplate] Box questParent = null!;
    [FromTemplate] Q7RawImage veskBanner = null!;
    [FromTemplate] Q7Button veskButton = null!;
    [FromTemplate] QuestHintIcon hintRoot = null!;

    public override void Initialize(QuestListLayout list)
    {
        base.Initialize(list);
        veskButton.Clicked.Subscribe(_ => VeskService.showVeskContent()).AddTo(this);
        // The hint is that of the quest shown at the time of the tap.
        hintRoot.Clicked.Subscribe(_ => list.HintClicked.Raise(QuestData)).AddTo(this);
    }

    protected override bool Show(QuestData quest)
    {
        questParent.Active = !quest.IsVesk;
        veskButton.Node.Active = quest.IsVesk;
        if (quest.IsVesk) return ShowBanner(quest.VeskBannerUrl);

        // Needed on each refill, as a banner may have left the row in another size or in none.
        Box.Resize(questParent.Rect.Size);
        hintRoot.Show(quest, LookOf(quest.Master.Task));
        var isBonus = quest.Master.Task == QuestTask.QuestClear;
        var isDoing = quest.Progress.Status == QuestStatus.Progress;
        // Exactly one of the four frames is on. Everything but Progress counts as clear, so a
        // rewarded QuestClear quest still has frameAllClear.
        frameDoing.Active = !isBonus && isDoing;
        frameClear.Active = !isBonus && !isDoing;
        frameAllDoing.Active = isBonus && isDoing;
        frameAllClear.Active = isBonus && !isDoing;
        return true;
    }

    /// <summary>
    /// Tasks not named here get None, which hides the hint altogether, button included.
    /// </summary>
    static QuestHintIcon.Look LookOf(QuestTask task) => task switch
    {
        QuestTask.Dressup or QuestTask.MatchingDressup or QuestTask.DressupWithRecentlyItem or QuestTask.DressupWithColorItem
            or QuestTask.PotLayout or QuestTask.PotLayoutWithRecentlyItem or QuestTask.PotLayoutWithColorItem => QuestHintIcon.Look.Square,
        QuestTask.Care or QuestTask.Watering or QuestTask.RandomVisitWatering or QuestTask.LikeFruitsHarvest => QuestHintIcon.Look.Native,
        QuestTask.Harvest or QuestTask.VisitHarvest => QuestHintIcon.Look.Fruit,
        _ => QuestHintIcon.Look.None,
    };

    bool ShowBanner(string url)
    {
        // The box takes the size of the button and not of the picture, which is loaded only
        // afterwards.
        Box.Resize(url == "" ? Vector2.Zero : veskButton.Box.Rect.Size);
        if (url != "") veskBanner.SetTextureAsync(url, setNativeSize: true);
        return url != "";
    }
}
