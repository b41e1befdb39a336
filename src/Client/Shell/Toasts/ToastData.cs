namespace Varnel.Ostrel;

/// <summary>A toast that waits to be shown: a message, with an icon if its type has one.</summary>
/// <param name="DisplayTime">In seconds.</param>
public record ToastData(ToastType Type, ToastTag Tag, float DisplayTime, string Message)
{
    const float BadgeMessageWidth = 550;

    static readonly ToastType[] Needs = [ToastType.Toilet, ToastType.Bath, ToastType.Bed, ToastType.Fureai];

    /// <summary>What an avatar needs is news of the room, and mustn't lie on the title of a page over it.</summary>
    public virtual bool IsOutdated(LayerHandler layers) => Needs.Contains(Type) && layers.HasAnySublayer(LayerType.Middle);

    public virtual async Task<ToastLayer> OpenAsync(LayerHandler layers)
    {
        var toast = Type == ToastType.None ? await layers.OpenAsync<ToastLayer>() : await OpenWithIconAsync(layers);
        toast.Setup(Message, DisplayTime, Tag);
        if (Needs.Contains(Type)) FinishWhenOutdatedAsync(toast, layers).Forget(toast.Gone);
        return toast;
    }

    async Task<ToastLayer> OpenWithIconAsync(LayerHandler layers)
    {
        var toast = await layers.OpenAsync<ToastImageLayer>();
        toast.SetIcon(Type, nativeSize: Type != ToastType.PhotoAlbam && !Needs.Contains(Type));
        if (Tag == ToastTag.ChangedBadge) toast.StretchMessageArea(BadgeMessageWidth);
        return toast;
    }

    async Task FinishWhenOutdatedAsync(ToastLayer toast, LayerHandler layers)
    {
        await Wait.Until(() => IsOutdated(layers), toast.Gone);
        toast.Finish();
    }
}
