/*
 * Shows the time left, the number of picks still to make and the gift's icons, and moves the room
 * between its modes. Setup fills it once per opened layer and starts the clock; later VipScene
 * reports the remaining picks and the end. Changes of mode go through SetRoomMode, which keeps
 * roomMode, the background's position and the visibility of the item group in step.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto.VipMonth;

/// <summary>The VIP room with the month's gift on show.</summary>
[Screen(SubLayerType.VipMainLayer, LayerType.Back)]
public sealed class VipMainLayer : AbstractSubLayer
{
    const double SlideTime = 0.2;

    [FromTemplate] Label endDateLabel = null!;
    [FromTemplate] Label descLabel1 = null!;
    [FromTemplate] Label descLabel2 = null!;
    [FromTemplate] Label remainNum = null!;
    [FromTemplate] Color remainColor, doneColor;
    [FromTemplate] VipItemSlots slots = null!;
    [FromTemplate] Node itemSelectGroup = null!;
    [FromTemplate] Box bg = null!;

    /// <summary>
    /// Starts as None, so that Setup's change to ItemSelect isn't dropped as a repeat.
    /// </summary>
    VipRoomMode roomMode;

    public enum VipRoomMode { None, ItemSelect, Trying, Done }

    public override bool IgnoreBack => true;

    public void Setup(MasterHandler master, VipMonthDetailReply reply, Action<int> onSelect)
    {
        // The prepended value makes the text appear at once instead of with the next tick; the
        // date itself is ignored.
        TimeUtility.GetSecondsUpdateObservable().Prepend(default(DateTime)).Subscribe(_ => ShowTimeLeft(reply.EndTime)).AddTo(this);
        descLabel1.Text = $"お好きなものを <color=vip-count>{reply.MaxSelectNum}種類</color> お選びください";
        // The first entry's quantity speaks for the whole gift; with an empty list the number is
        // blank.
        descLabel2.Text = $"お選び頂いたものを <color=vip-count>{reply.VipItemList.FirstOrDefault()?.Reward.Qty}個ずつ</color> お贈りいたします";
        SetRemainNum(reply.MaxSelectNum);
        SetRoomMode(VipRoomMode.ItemSelect);
        slots.Setup(reply.VipItemList, master.Item.GetOrDefault, onSelect);
    }

    public CommonItem? GetVipItem(int index) => slots.Get(index);

    public void SetRemainNum(int num)
    {
        remainNum.Text = num < 1 ? "完了" : $"あと<size=34>{num}</size>種類";
        remainNum.Node.Parent!.Get<Image>()!.Color = num < 1 ? doneColor : remainColor;
    }

    public void SetTrying(bool enable)
    {
        if (roomMode != VipRoomMode.Done) SetRoomMode(enable ? VipRoomMode.Trying : VipRoomMode.ItemSelect);
    }

    public void SetComplete() => SetRoomMode(VipRoomMode.Done);

    public void SetRoomMode(VipRoomMode mode)
    {
        if (mode == roomMode) return;

        // An earlier slide would go on moving bg and could switch the item group for a mode
        // already left.
        Tween.Kill(bg);
        var y = mode == VipRoomMode.Trying ? VipDefine.kVipTryingBgOffset : 0;
        var slides = (roomMode, mode) is (VipRoomMode.ItemSelect, VipRoomMode.Trying) or (VipRoomMode.Trying, VipRoomMode.ItemSelect);
        var picks = mode == VipRoomMode.ItemSelect;
        // During a slide the group is hidden in both directions; on the way back from Trying it
        // appears only when bg has returned to 0. Other changes set both at once.
        itemSelectGroup.Active = picks && !slides;
        if (slides) bg.TweenShiftY(y, SlideTime).Ease(Ease.OutQuad).OnDone(() => itemSelectGroup.Active = picks);
        else bg.Shift = new(0, y);
        roomMode = mode;
    }

    void ShowTimeLeft(long end)
    {
        endDateLabel.Text = TimeExtention.FormatTimeUntil(end, FormatTimeFlag.OmitHead);
        endDateLabel.Node.Parent!.Active = endDateLabel.Text != "";
    }
}
