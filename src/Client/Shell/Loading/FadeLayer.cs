namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto.Master;

/// <summary>Covers the screen while the game rebuilds what lies below.</summary>
[Screen(SubLayerType.Blackout, LayerType.Curtain)]
public sealed class FadeLayer : AbstractSubLayer
{
    const string AlphaParam = "_Alpha", ColorParam = "_Color";

    /// <summary>The coverage at which the scenery begins to show.</summary>
    const float SceneryFrom = 0.7f;

    public static readonly Color DefaultFadeColor = new Rgba(219, 191, 243);

    /// <summary>Clouds and a meadow, to which the default colour is the sky.</summary>
    [FromTemplate] Group scenery = null!;
    [FromTemplate] Node tips = null!;
    [FromTemplate] Label title = null!;
    [FromTemplate] Image image = null!;
    [FromTemplate] Label comment = null!;
    [FromTemplate] LoadingTipsSpriteHolder tipsSpriteHolder = null!;

    /// <summary>What shapes the way in, and the way out.</summary>
    [FromTemplate] Sprite[] transitionSprites = [];

    Image panel = null!;
    Sprite? pattern;
    Material? mat;
    Tween? tweener;
    Color shade = DefaultFadeColor;
    bool isWhole;

    protected internal override bool Darkens => isWhole;

    protected override Task OnOpen()
    {
        tips.Active = false;
        panel = Node.Get<Image>()!;
        mat = panel.Material!.Copy();
        panel.Color = Color.None;
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        tweener?.Kill(complete: true);
        mat = null;
        return base.OnClose(force);
    }

    protected override void OnBack(BackReason reason) { }

    public Task FadeIn(double time) => FadeIn(DefaultFadeColor, FadeType.None, time);
    public Task FadeIn(Color color, double time) => FadeIn(color, FadeType.None, time);
    public Task FadeIn(FadeType type, double time) => FadeIn(DefaultFadeColor, type, time);
    public Task FadeIn(Color color, FadeType type, double time) => Fade(time, 0, 1, type, color);

    /// <summary>The tip shows once all is covered.</summary>
    public async Task FadeInWithTips(TipsMasterItem? tip, Color color, FadeType type, double time)
    {
        await FadeIn(color, type, time);
        if (tip == null || mat == null) return;

        title.Text = tip.Title;
        image.Sprite = tipsSpriteHolder.Get(tip.Id);
        comment.Text = tip.Comment;
        tips.Active = true;
    }

    public Task FadeOut(double time) => FadeOut(DefaultFadeColor, FadeType.None, time);
    public Task FadeOut(Color color, double time) => FadeOut(color, FadeType.None, time);
    public Task FadeOut(FadeType type, double time) => FadeOut(DefaultFadeColor, type, time);

    /// <summary>Begins once all below can be painted, and ends when the cover has gone.</summary>
    public async Task FadeOut(Color color, FadeType type, double time)
    {
        await Wait.Pictures();
        tips.Active = false;
        await Fade(time, 1, 0, type, color);
        await CloseWait();
    }

    /// <summary>A fade that still runs jumps to its end first, and may thereby close the cover.</summary>
    async Task Fade(double time, float from, float to, FadeType type, Color color)
    {
        tweener?.Kill(complete: true);
        if (mat == null) return;

        pattern = transitionSprites.ElementAtOrDefault((int)type - 1);
        shade = color;
        mat.Set(ColorParam, color);
        SetValue(from);
        var mine = tweener = Tween.Value(this, from, to, time, SetValue);
        await mine;
    }

    /// <summary>
    /// How much is covered, from 0 to 1. The shader needs a pattern, without one the whole plane fades. A whole cover is a plain plane, too:
    /// what that hides isn't painted.
    /// </summary>
    public void SetValue(float coverage)
    {
        isWhole = coverage == 1;
        mat?.Set(AlphaParam, coverage);
        panel.Sprite = coverage < 1 ? pattern : null;
        panel.Material = panel.Sprite == null ? null : mat;
        scenery.Alpha = shade == DefaultFadeColor ? Math.Max(0, (coverage - SceneryFrom) / (1 - SceneryFrom)) : 0;
        panel.Color = panel.Sprite == null ? shade.Fade(shade.A * coverage) : Color.White;
    }
}
