/*
 * Stacks a colour palette and a slider panel on the tab bar for the chosen face part. Show
 * rebuilds both from the data it is given, in a fixed order: the swatches must exist before the
 * frame can find one, and the palette's height then decides the highlight, the sliders' place and
 * the backdrop. A tapped swatch moves the frame and raises ColorSelected, while the editor's own
 * signals are passed straight on.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

/// <summary>The parts of the face. Above the tabs lie the palette and the sliders, as far as the part has any.</summary>
public sealed class DressupFaceFooter : DressupSubFooter
{
    const double FrameTime = 0.1;

    [FromTemplate] DressupFaceEditor faceEditor = null!;
    [FromTemplate] Box selectFrame = null!;
    [FromTemplate] ColorButton palletItem = null!;
    [FromTemplate] ScrollView palletScrollRect = null!;

    /// <summary>The paper behind all rows.</summary>
    [FromTemplate] Box backdrop = null!;

    readonly Dictionary<int, ColorButton> currentItems = [];

    public Signal<int> ColorSelected { get; } = new();
    public Observable<Unit> MoveBegan => faceEditor.Began;
    public Observable<(float X, float Y, float Scale)> PartMoved => faceEditor.Changed;

    float PaletteHeight => palletScrollRect.Node.Active ? palletScrollRect.Box.Rect.Height : 0;

    public override float GetHeight() => base.GetHeight() + PaletteHeight + (faceEditor.IsActive ? faceEditor.Box.Rect.Height : 0);

    /// <param name="colors">By their index. A single one makes no palette.</param>
    public void Show(IEnumerable<KeyValuePair<int, Color[]>> colors, int colorIndex, FaceAdjustItem? adjustment)
    {
        FillPalette([.. colors]);
        MoveFrame(colorIndex, time: 0);
        ShowHighlight(time: 0);
        faceEditor.UpdateValue(CurrentCategory.ToItemType(), adjustment);
        faceEditor.Box.Shift = faceEditor.Box.Shift with { Y = Box.Rect.Height + PaletteHeight };
        // Covers just the rows above the tabs: with tabs of 100, a palette of 80 and sliders of
        // 120, GetHeight gives 300 and this 200.
        backdrop.OffsetMax = backdrop.OffsetMax with { Y = GetHeight() - base.GetHeight() };
    }

    protected override void ShowHighlight(double time) => ChangeTab(normal: PaletteHeight == 0, time);

    void FillPalette(KeyValuePair<int, Color[]>[] colors)
    {
        foreach (var swatch in currentItems.Values) swatch.Node.Destroy();
        // Cleared even when no palette follows, so that MoveFrame finds no swatch and returns.
        currentItems.Clear();
        palletScrollRect.Node.Active = colors.Length > 1;
        if (colors.Length <= 1) return;

        foreach (var (index, shades) in colors)
        {
            var swatch = currentItems[index] = palletItem.Clone(palletScrollRect.Content);
            swatch.Node.Name = $"color{index}";
            swatch.Node.Active = true;
            swatch.SetColor(index, shades[0]);
            swatch.OnSelectColor.Subscribe(OnSelectColor).AddTo(swatch);
        }
        // MoveFrame reads the swatches' positions right after this, so they have to be laid out
        // now.
        Layout.Now(palletScrollRect.Content);
    }

    void OnSelectColor(int index)
    {
        MoveFrame(index, FrameTime);
        ColorSelected.Raise(index);
    }

    void MoveFrame(int index, double time)
    {
        if (!currentItems.TryGetValue(index, out var swatch)) return;

        Tween.Kill(selectFrame);
        selectFrame.TweenShiftX(swatch.Box.Shift.X, time);
        if (time > 0) return;

        // The worn colour is in view when the palette appears.
        var row = palletScrollRect.Content;
        var view = palletScrollRect.Box.Rect.Width;
        // Centres the swatch without leaving the row's ends. In a view of 200 and a row of 500, a
        // swatch at 300 shifts the row by -200, and one at 50 leaves it at 0. The inner Max keeps
        // the upper limit from falling below 0 when the row is narrower than the view.
        row.Shift = row.Shift with { X = -Math.Clamp(swatch.Box.Shift.X - view / 2, 0, Math.Max(0, row.Rect.Width - view)) };
    }
}
