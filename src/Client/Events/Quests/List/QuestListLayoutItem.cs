/*
 * Fills a row from the list's Source and reports its taps to the list. Initialize subscribes to
 * the button, and UpdateData puts in the quest for an index, leaving the rest to the subclass's
 * Show. A claim carries a callback; whoever handles the claim calls it to have the row stamped.
 * The row's look follows from Progress.Status alone, through ShowStatus.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>What all quest rows show: title, description, rewards, and a gauge, the claim button or the stamp.</summary>
public abstract class QuestListLayoutItem : Component, IListItem
{
    [FromTemplate] Q7Button completeButton = null!;
    [FromTemplate] Node progressObject = null!;
    [FromTemplate] Animator clearObject = null!;
    [FromTemplate] GaugeBar progressBar = null!;
    [FromTemplate] Label progressText = null!;
    [FromTemplate] Node rewardContent = null!;
    [FromTemplate] RewardItem rewardTemplate = null!;

    [FromTemplate] protected Label Title { get; private set; } = null!;
    [FromTemplate] protected Label Desc { get; private set; } = null!;

    protected QuestListLayout List { get; private set; } = null!;
    protected QuestData QuestData { get; private set; } = null!;

    /// <summary>False for a row that gives way to the next step instead.</summary>
    protected virtual bool StampsItself => true;

    public virtual void Initialize(QuestListLayout list)
    {
        List = list;
        // Subscribed here and not in UpdateData, which would add a handler with each refill.
        // QuestData is read on the tap, so the claim is for the quest shown then.
        completeButton.Clicked.Subscribe(_ => Claim(QuestData)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        QuestData = List.Source[index];
        Title.Text = QuestData.Master.Title;
        Desc.Text = QuestData.Master.Description;
        progressBar.SetValue(QuestData.GaugeValue, isInstant: true, round: 0);
        progressText.Text = QuestData.GaugeText;
        ShowStatus();
        clearObject.Set("rewarded", QuestData.Progress.Status == QuestStatus.Rewarded);

        // Otherwise the rewards of the quest shown before would remain beside the new ones.
        rewardContent.RemoveChildren();
        foreach (var reward in QuestData.Master.Rewards) CreateReward(reward);
        return Show(QuestData);
    }

    /// <summary>
    /// The parameter holds the quest that was tapped, while QuestData may be another by the time
    /// the callback runs; the stamp must not land on that one.
    /// </summary>
    void Claim(QuestData quest) => List.ClaimClicked.Raise(new(quest, () =>
    {
        // The list may have been loaded anew meanwhile.
        if (StampsItself && quest == QuestData) ShowRewardClear();
    }));

    public void ShowRewardClear()
    {
        // This changes the quest in the list's Source too, so a refill from the same data still
        // shows it as rewarded.
        QuestData.Progress.Status = QuestStatus.Rewarded;
        // Switches the stamp's node on before its animation is triggered.
        ShowStatus();
        clearObject.Trigger("stamp");
    }

    /// <summary>Fills in what only this kind of row has; false hides the row.</summary>
    protected abstract bool Show(QuestData quest);

    void ShowStatus()
    {
        var status = QuestData.Progress.Status;
        // At most one of the three is visible; a status other than these hides them all.
        progressObject.Active = status == QuestStatus.Progress;
        completeButton.Node.Active = status == QuestStatus.Clear;
        clearObject.Node.Active = status == QuestStatus.Rewarded;
    }

    void CreateReward(Reward reward)
    {
        var item = rewardTemplate.Spawn(rewardContent);
        item.Setup(reward.ItemId, IconSize.S);
        // The amount is set only for item types that show one.
        if (List.GetItemType(reward.ItemId).ShowsAmount()) item.SetAmount(reward.Qty);
        item.SetButtonAction(() => List.RewardClicked.Raise(reward));
    }
}
