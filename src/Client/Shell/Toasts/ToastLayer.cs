namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;

/// <summary>A short message at the top. It leaves by itself, or when tapped. The tap also reaches the button that it has covered.</summary>
[Screen(SubLayerType.Toast, LayerType.Front, LayerStyle.Toast, Overlap = true)]
public class ToastLayer : AbstractSubLayer
{
    [FromTemplate] ToastSpriteHolder holder = null!;
    [FromTemplate] Label message = null!;
    [FromTemplate] Box frame = null!;

    Vector2? rectSize;

    public ToastTag Tag { get; set; }

    /// <summary>Whether a later toast of the same tag takes its place at once.</summary>
    public virtual bool IsReplaceable => true;

    public override bool IgnoreBack => true;
    protected override SeType Notice => SeType.Toast;
    protected override float InTransitionDuration => 0.3f;
    protected override float OutTransitionDuration => 0.25f;

    /// <summary>By how much it grows to clear a header.</summary>
    protected virtual float ToastHeaderOffset => 60;

    public void Setup(string text, float displayTime, ToastTag tag)
    {
        message.Text = text;
        Tag = tag;
        FinishLaterAsync(displayTime).Forget(Gone);
        FinishWhenTappedAsync().Forget(Gone);
    }

    /// <summary>Whoever opened it closes it; a tap doesn't, nor does it reach what lies below.</summary>
    public void SetupNotClose(string text)
    {
        message.Text = text;
        frame.Get<Image>()?.Hits = true;
    }

    public void Finish() => Close();

    public void ExpandForHeaderSize(bool shown)
    {
        rectSize ??= SelfTransform.Grow;
        if (shown) SelfTransform.Grow = rectSize.Value + new Vector2(0, ToastHeaderOffset);
    }

    /// <summary>Moves down for a header that has come out above it, and tells how far it will reach.</summary>
    public float MakeRoomForHeader()
    {
        var size = rectSize!.Value + new Vector2(0, ToastHeaderOffset);
        SelfTransform.TweenGrow(size, InTransitionDuration).Ease(Ease.InOutQuad);
        return size.Y;
    }

    public void StretchMessageArea(float width) => message.Box.Grow = message.Box.Grow with { X = width };

    public Sprite? GetSprite(ToastType type) => holder.Get(type);

    public Sprite? GetSprite(CareType type) => type.ToToastType() is var toast and not ToastType.None ? GetSprite(toast) : null;

    protected override void OnChangeSiblingIndex(int index, bool hideText)
    {
        Interactable = index == 0;
        base.OnChangeSiblingIndex(index, hideText);
    }

    async Task FinishWhenTappedAsync()
    {
        await Wait.Until(() => Touches.Now is [{ Phase: Phase.Began } touch] && frame.Covers(touch.Point), Gone);
        Finish();
    }

    async Task FinishLaterAsync(float seconds)
    {
        await Wait.Seconds(seconds, Gone);
        Finish();
    }
}
