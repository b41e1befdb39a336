/*
 * Shows one gift in a row that can be filled again and again. Initialize wires the buttons and the
 * clock once, and UpdateData then puts in the gift for an index. The callbacks read the gift field
 * when they fire, so they follow whatever the row shows at that moment. ShowMessage sets the row's
 * height, and UpdateTime renews the deadline as time passes.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>A gift with its sender, message and deadline.</summary>
public sealed class GiftboxListLayoutItem : Component, IListItem
{
    const float TitleHeight = 63, MessageHeight = 55;
    const string Soon = "まもなく";

    [FromTemplate] RewardItem rewardItem = null!;
    [FromTemplate] Label title = null!;
    [FromTemplate] Label description = null!;
    [FromTemplate] Node commentExpandText = null!;
    [FromTemplate] Q7Button commentButton = null!;
    [FromTemplate] Label deliveryTime = null!;
    [FromTemplate] Node timeIcon = null!;
    [FromTemplate] Label endTimeHead = null!;
    [FromTemplate] Label endTimeTail = null!;
    [FromTemplate] Q7Button openButton = null!;
    [FromTemplate] PlayerPlate sender = null!;
    [FromTemplate] Q7Button profileButton = null!;

    GiftboxListLayout list = null!;
    GiftboxData? gift;
    float leastHeight;

    public void Initialize(GiftboxListLayout list)
    {
        this.list = list;
        // Taken before any message has stretched the row; ShowMessage adds to this height.
        leastHeight = Box.Grow.Y;
        rewardItem.SetButtonAction(() => list.ItemTapped.Raise(gift!));
        commentButton.Clicked.Subscribe(_ => list.ToggleExpanded(gift!)).AddTo(this);
        openButton.Clicked.Subscribe(_ => list.Opened.Raise(gift!)).AddTo(this);
        profileButton.Clicked.Subscribe(_ => list.ProfileTapped.Raise(gift!.Info.Mycode)).AddTo(this);
        // Ticks are skipped while the row is hidden or has no gift yet.
        TimeUtility.GetSecondsUpdateObservable().Where(_ => Node.Active && gift != null).Subscribe(_ => UpdateTime(gift!.Info)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        gift = list.Source[index];
        var info = gift.Info;
        // A gift whose item is unknown goes by its own title, and gets an empty icon below.
        title.SetTextLimitLengthByHeight(gift.ItemMst?.Name ?? info.Title, TitleHeight);
        if (gift.ItemMst == null) rewardItem.Setup(sprite: null, default, attributes: []);
        else rewardItem.Setup(gift.ItemMst, IconSize.S);
        rewardItem.SetAmount(info.Qty);

        deliveryTime.Node.Active = info.DeliveryTime > 0;
        deliveryTime.Text = TimeExtention.Local(info.DeliveryTime).FormatTimeYYYYMD_HHMM();
        ShowMessage(info.Text, gift.IsExpanded);
        sender.Node.Active = info.IsUserPresent;
        // An empty user replaces a missing one, so the plate doesn't keep the sender of the gift
        // shown before.
        if (info.IsUserPresent) sender.Show(info.User ?? new());
        UpdateTime(info);
        return true;
    }

    void ShowMessage(string text, bool isExpanded)
    {
        // Cut even when expanded: comparing the cut text with the full one is what tells whether
        // the message is long.
        description.SetTextLimitLengthByHeight(text, MessageHeight);
        var isLong = description.Text != text;
        commentButton.Node.Get<Image>()!.Hits = isLong;
        commentExpandText.Active = isLong && !isExpanded;
        if (isExpanded) description.Text = text;
        // Counted from leastHeight, not from the current height, so refilling doesn't add up. An
        // expanded message that wants 95 adds 95 - 55 = 40; one that wants 40 adds 0.
        Box.Grow = Box.Grow with { Y = leastHeight + (isExpanded ? Math.Max(0, description.WantedHeight - MessageHeight) : 0) };
    }

    void UpdateTime(GiftboxItem info)
    {
        var hasDeadline = info.ExpireTime > 0;
        var left = hasDeadline ? TimeExtention.FormatTimeUntil(info.ExpireTime, FormatTimeFlag.OmitHead) : "";
        timeIcon.Active = hasDeadline;
        // There are three forms: no deadline, the bare word Soon, or a lead-in followed by the
        // time left in the tail label.
        endTimeHead.Text = !hasDeadline ? "期限なし" : left == Soon ? Soon : "あと";
        endTimeTail.Text = left == Soon ? "" : left;
    }
}
