/*
 * Fills a popup with the month's picture, end time and gift icons, and turns its button into a
 * link that it hands to onScheme. Setup adds a subscription and spawns icons, so call it once per
 * opened layer.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto.VipMonth;

/// <summary>Announces the month's VIP gift, and leads to its scene.</summary>
[Screen(SubLayerType.VipAnnounceLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class VipAnnounceLayer : AbstractSubLayer
{
    [FromTemplate] Q7RawImage bg = null!;
    [FromTemplate] Label endDateLabel = null!;
    [FromTemplate] VipItemSlots slots = null!;
    [FromTemplate] Q7Button submitButton = null!;

    public override bool IgnoreCurtainBack => true;

    /// <param name="onScheme">Gets the link to the scene.</param>
    public void Setup(MasterHandler master, VipMonthAnnounceReply reply, Action<string> onScheme)
    {
        bg.SetTextureAsync(reply.ImageUrl, setNativeSize: false);
        endDateLabel.Text = $"{TimeExtention.Local(reply.EndTime).FormatTimeMD_W_HHMM()}まで";
        slots.Setup(reply.VipItemList, master.Item.GetOrDefault, onSelect: null);
        submitButton.Clicked.Subscribe(_ =>
        {
            Close();
            // VipScene.MonthOf reads the id back from this parameter: for the id 12 the link is
            // jump/Vip/vip_month_id=12.
            onScheme($"jump/Vip/{VipDefine.MonthParameter}{reply.VipMonthId}");
        }).AddTo(this);
    }
}
