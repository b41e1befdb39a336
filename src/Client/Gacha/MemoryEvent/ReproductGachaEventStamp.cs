namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.ReproductGachaEvent;

/// <summary>The stamp card: a stamp for each memory, grey until it has been opened, and the rewards for so many stamps.</summary>
public sealed class ReproductGachaEventStamp : Component
{
    const double StampSeconds = 1;

    [FromTemplate] Node newMemory = null!, templateStamp = null!, stampAnim = null!;
    [FromTemplate] Label stampCount = null!;
    [FromTemplate] ReproductGachaEventStampRewardItem templateReward = null!;
    [FromTemplate] Material materialGrayscale = null!;

    readonly Dictionary<int, Node> stampObjects = [];
    readonly List<(int StampCount, ReproductGachaEventStampRewardItem Item)> rewardItems = [];
    int stamped;

    /// <summary>With the stamp's theme.</summary>
    public Signal<int> StampClicked { get; } = new();

    /// <summary>With the reward's item.</summary>
    public Signal<string> RewardClicked { get; } = new();

    /// <summary>Rewards that the master doesn't know are left out.</summary>
    public void Setup(StampCardInfo card, Func<string, ClientItemMst?> getMaster)
    {
        foreach (var old in stampObjects.Values.Concat(rewardItems.Select(reward => reward.Item.Node))) old.Destroy();
        stampObjects.Clear();
        rewardItems.Clear();
        foreach (var stamp in card.StampInfoList) AddStamp(stamp);
        ShowCount(card.StampInfoList.Count(stamp => stamp.IsStamped));

        foreach (var (needed, reward) in card.RewardInfoList.SelectMany(step => step.RewardList, (step, one) => (step.StampCount, one)))
        {
            if (getMaster(reward.ItemId) is not { } master) continue;

            var item = templateReward.Clone(templateReward.Node.Parent);
            item.Setup(isGet: stamped >= needed, needed, reward.Qty, master, RewardClicked.Raise);
            rewardItems.Add((needed, item));
        }
    }

    /// <summary>Marks the open memory; 0 for none.</summary>
    public void Refresh(int themeId)
    {
        foreach (var (id, stamp) in stampObjects) stamp.Find("GachaThumbBgOpen")!.Active = id == themeId;
    }

    /// <summary>Presses a new memory's stamp onto the card, and ticks off the rewards that it earns.</summary>
    public async Task StampAnimationAsync(int themeId)
    {
        newMemory.Active = true;
        if (!stampObjects.TryGetValue(themeId, out var stamp)) return;

        // The card has only now been shown, and lays itself out first.
        await Wait.Frames(1, Gone);
        var thumb = ThumbOf(stamp);
        stampAnim.Find("Canvas/Thumb")!.Get<Picture>()!.Source = thumb.Source;
        stampAnim.WorldPosition = thumb.Node.WorldPosition;
        stampAnim.Active = true;
        await Wait.Seconds(StampSeconds, Gone);

        stampAnim.Active = false;
        thumb.Material = null;
        Refresh(themeId);
        ShowCount(stamped + 1);
        foreach (var reward in rewardItems.Where(reward => reward.StampCount == stamped)) reward.Item.ShowRewardClear();
    }

    static Q7RawImage ThumbOf(Node stamp) => stamp.Find("Thumb")!.Get<Q7RawImage>()!;

    void AddStamp(StampInfo info)
    {
        var stamp = stampObjects[info.ThemeId] = templateStamp.Spawn(templateStamp.Parent);
        stamp.Name = $"stamp{info.ThemeId}";
        var thumb = ThumbOf(stamp);
        thumb.SetTextureAsync(info.StampUrl, setNativeSize: false);
        thumb.Material = info.IsStamped ? null : materialGrayscale;
        stamp.Get<Q7Button>()!.Clicked.Subscribe(_ => StampClicked.Raise(info.ThemeId)).AddTo(stamp);
    }

    void ShowCount(int count)
    {
        stamped = count;
        stampCount.Text = $"{count}/{stampObjects.Count}";
    }
}
