namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;

/// <summary>A short message at the top. It leaves by itself, or when tapped.</summary>
[Screen(SubLayerType.Toast, LayerType.Front, LayerStyle.Toast, Overlap = true)]
public class ToastLayer : AbstractSubLayer
{
    [FromTemplate] ToastSpriteHolder holder = null!;
    [FromTemplate] Label message = null!;
    [FromTemplate] Q7Button button = null!;

    Vector2? rectSize;

    public ToastTag Tag { get; set; }

    /// <summary>Whether a later toast of the same tag takes its place at once.</summary>
    public virtual bool IsReplaceable => true;

    public override bool IgnoreBack => true;
    protected override float InTransitionDuration => 0.3f;
    protected override float OutTransitionDuration => 0.25f;

    /// <summary>By how much it grows to clear a header.</summary>
    protected virtual float ToastHeaderOffset => 60;

    public void Setup(string text, float displayTime, ToastTag tag)
    {
        message.Text = text;
        Tag = tag;
        FinishLaterAsync(displayTime).Forget(Gone);
        button.Clicked.Subscribe(_ => Finish()).AddTo(this);
    }

    /// <summary>Whoever opened it closes it; a tap doesn't.</summary>
    public void SetupNotClose(string text)
    {
        message.Text = text;
        button.Enabled = false;
    }

    public void Finish() => Close();

    public void ExpandForHeaderSize(bool shown)
    {
        rectSize ??= SelfTransform.Grow;
        if (shown) SelfTransform.Grow = rectSize.Value + new Vector2(0, ToastHeaderOffset);
    }

    public void StretchMessageArea(float width) => message.Box.Grow = message.Box.Grow with { X = width };

    public Sprite? GetSprite(ToastType type) => holder.Get(type);

    public Sprite? GetSprite(CareType type) => type.ToToastType() is var toast and not ToastType.None ? GetSprite(toast) : null;

    protected override void OnChangeSiblingIndex(int index, bool hideText)
    {
        Interactable = index == 0;
        base.OnChangeSiblingIndex(index, hideText);
    }

    async Task FinishLaterAsync(float seconds)
    {
        await Wait.Seconds(seconds, Gone);
        Finish();
    }
}
