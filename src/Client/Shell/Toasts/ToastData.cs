namespace Varnel.Ostrel;

/// <summary>A toast that waits to be shown: a message, with an icon if its type has one.</summary>
/// <param name="DisplayTime">In seconds.</param>
public record ToastData(ToastType Type, ToastTag Tag, float DisplayTime, string Message)
{
    const float BadgeMessageWidth = 550;

    /// <summary>Their icons keep the size that the toast gives them.</summary>
    static readonly ToastType[] Fitted = [ToastType.Toilet, ToastType.Bath, ToastType.Bed, ToastType.PhotoAlbam, ToastType.Fureai];

    public virtual async Task<ToastLayer> OpenAsync(LayerHandler layers)
    {
        var toast = Type == ToastType.None ? await layers.OpenAsync<ToastLayer>() : await OpenWithIconAsync(layers);
        toast.Setup(Message, DisplayTime, Tag);
        return toast;
    }

    async Task<ToastLayer> OpenWithIconAsync(LayerHandler layers)
    {
        var toast = await layers.OpenAsync<ToastImageLayer>();
        toast.SetIcon(Type, nativeSize: !Fitted.Contains(Type));
        if (Tag == ToastTag.ChangedBadge) toast.StretchMessageArea(BadgeMessageWidth);
        return toast;
    }
}
