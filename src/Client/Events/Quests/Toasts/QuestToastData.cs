namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A quest's progress that waits to be shown.</summary>
public sealed record QuestToastData(QuestMasterItem Master, QuestProgress Progress)
    : ToastData(ToastType.None, ToastTag.Quest, DisplayTime: 2.5f, Message: "")
{
    /// <summary>A new level or item fills the screen, and the progress would cover its headline.</summary>
    public override bool MustWait(LayerHandler layers) => layers.Exists(LayerType.Front, SubLayerType.LevelUp)
        || Array.Exists([LayerType.Front, LayerType.Middle], layer =>
            layers.Exists(layer, SubLayerType.ItemGet) || layers.Exists(layer, SubLayerType.ItemGetBivar));

    public override async Task<ToastLayer> OpenAsync(LayerHandler layers)
    {
        var toast = await layers.OpenAsync<QuestToastLayer>();
        toast.Setup(this);
        return toast;
    }
}
