namespace Varnel.Ostrel.Items;

/// <summary>A waiting toast that tells of something small that the player has got.</summary>
public sealed record ItemToastData(UserItemData Item) : ToastData(
    ToastType.None, ToastTag.None, DisplayTime: 2,
    $"{Item.Master!.Name}を{Item.Master.ToDetailCountString(Item.Amount, includeName: false)}もらいました")
{
    public override async Task<ToastLayer> OpenAsync(LayerHandler layers)
    {
        var toast = await layers.OpenAsync<ToastImageLayer>();
        toast.Setup(Message, DisplayTime, Tag);
        toast.ShowItem(Item.Master!.Id);
        return toast;
    }
}
