/*
 * Carries a quest's progress through the toast queue: OpenAsync opens a QuestToastLayer and hands
 * it this record, from which the layer reads its title, counts and icon.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A quest's progress that waits to be shown.</summary>
public sealed record QuestToastData(QuestMasterItem Master, QuestProgress Progress)
    : ToastData(ToastType.None, ToastTag.Quest, DisplayTime: 2.5f, Message: "")
{
    public override async Task<ToastLayer> OpenAsync(LayerHandler layers)
    {
        var toast = await layers.OpenAsync<QuestToastLayer>();
        toast.Setup(this);
        return toast;
    }
}
