/*
 * Measures a text, sizes its box and keeps track of whether content or layout has changed. OnStart
 * registers it with NativeTextService under the layer above; changes then mark it dirty, and
 * OnLate calls the service for real-time texts. IsTextDirty and IsLayoutDirty do work when read:
 * they notice a changed style, size or place, measure again and remember the new state.
 * ResetChange clears only the text's mark.
 */
namespace Corvel.UI;

/// <summary>
/// A text whose screen shows, hides and removes it with all others of its group. It makes its box as high as the text needs.
/// Without a screen above it nothing is shown.
/// </summary>
public sealed partial class NativeText : Label
{
    const float NativeFontShare = 0.5f;

    /// <summary>Keeps the box as the template made it.</summary>
    [FromTemplate] public bool notAdjust;
    [FromTemplate] NativeTextRect? parentRect;
    [FromTemplate] RenderType renderType;
    [FromTemplate] Color backgroundColor = Color.White;
    [FromTemplate] int jpegQuality = 8;
    [FromTemplate] int maximumWidth;
    [FromTemplate] bool enableInlineIcon;

    string defaultText = "";
    TextStyle sent;
    Vector3 oldPosition;
    Vector2 oldSize;
    /// <summary>
    /// tolerance starts true so that the first check reports the layout even if nothing has moved.
    /// </summary>
    bool tolerance = true, initialized, isTextDirty = true, displayEnable = true;
    float minimumWidth;
    Hint? element;

    public enum RenderType { RealTime, Jpeg, Png }

    public int Id => Node.Id;
    public int parentId => parentRect == null ? 0 : parentRect.Id;
    public float nativeFontSize => Size * NativeFontShare;

    /// <summary>What the text needs, measured whenever it changes.</summary>
    public float preferredWidth { get; private set; }
    public float preferredHeight { get; private set; }

    [FromTemplate]
    public override string Text
    {
        get => defaultText;
        set
        {
            value ??= "";
            if (defaultText == value) return;

            defaultText = value;
            isTextDirty = true;
            DropImage();
            Measure();
        }
    }

    public bool IsRealTime
    {
        get => renderType == RenderType.RealTime;
        set
        {
            // Off gives Jpeg, whatever picture type was set before.
            renderType = value ? RenderType.RealTime : RenderType.Jpeg;
            isTextDirty = true;
            if (value) DestroyRawImage();
        }
    }

    /// <summary>Hides the text without switching it off.</summary>
    public bool DisplayEnable
    {
        get => displayEnable;
        set
        {
            isTextDirty = true;
            displayEnable = value;
            if (rawImage != null) rawImage.Enabled = value;
        }
    }

    public bool IsTextDirty
    {
        get
        {
            if (sent != Style)
            {
                sent = Style;
                isTextDirty = true;
                DropImage();
                Measure();
            }
            // A picture text stays dirty while its picture is on but has no texture; ResetChange
            // doesn't end that.
            return initialized && isTextDirty || !IsRealTime && rawImage is { Enabled: true, Source: null };
        }
    }

    public void ResetChange() => isTextDirty = false;

    public void SetBackgroundColor(Color color) => backgroundColor = color;

    public void SetEnableInlineIcon(bool enable)
    {
        isTextDirty |= enableInlineIcon != enable;
        enableInlineIcon = enable;
    }

    /// <summary>True while the text moves, and once more when it has come to rest.</summary>
    public bool IsLayoutDirty()
    {
        if (!initialized || !displayEnable) return false;

        var size = Box.Rect.Size;
        if (size.X != oldSize.X)
        {
            // A new width can break the lines differently, and Measure may resize the box, so the
            // size is read again.
            Measure();
            size = Box.Rect.Size;
        }
        return NativeLayout.Moved(Box.WorldPosition, size, ref oldPosition, ref oldSize, ref tolerance);
    }

    public bool IsFit() => !notAdjust && Wrap;

    public Hint GetLayoutElement()
    {
        if (element != null) return element;

        element = Node.Get<Hint>() ?? Node.Add<Hint>();
        // Read once, before UpdateWidth writes its own value there; later the minimum first set
        // would be lost.
        minimumWidth = element.Least.X;
        return element;
    }

    public void UpdateWidth()
    {
        if (!IsRealTime && !Wrap) UpdateWidth(NativeTextService.GetDisplayWidth(this));
    }

    public void UpdateWidth(float width)
    {
        if (maximumWidth > 0) width = Math.Min(width, maximumWidth);
        preferredWidth = width;
        // A negative width is stored but leaves the box alone.
        if (notAdjust || width < 0) return;

        var layout = GetLayoutElement();
        // With minimumWidth 50 and maximumWidth 200, 300 gives 200 and 30 gives 50; a minimum
        // above the maximum wins. For a box 120 wide, 200 then adds 80 to Grow.
        preferredWidth = Math.Max(width, minimumWidth);
        var change = preferredWidth - Box.Rect.Width;
        // Without this exit each measurement would mark the text dirty.
        if (change == 0) return;

        layout.Least = layout.Least with { X = preferredWidth };
        Box.Grow += new Vector2(change, 0);
        isTextDirty = true;
    }

    public void UpdateHeight() => UpdateHeight(NativeTextService.GetDisplayHeight(this));

    public void UpdateHeight(float height)
    {
        preferredHeight = height;
        var change = height - Box.Rect.Height;
        // preferredHeight is kept even when the box is not to change, since Show sizes the picture
        // by it.
        if (height < 0 || notAdjust || change == 0) return;

        var layout = GetLayoutElement();
        layout.Least = layout.Least with { Y = height };
        Box.Grow += new Vector2(0, change);
        isTextDirty = true;
    }

    // After whoever changes texts in the late step, so that a change shows in its own frame.
    public override int LateOrder => 25;

    protected override void OnEnable()
    {
        // The message carries whether the text is active, so switching it on or off has to count
        // as a change.
        isTextDirty = true;
        oldSize = Box.Rect.Size;
        if (rawImage != null) rawImage.Enabled = displayEnable;
    }

    protected override void OnStart()
    {
        parentRect?.Create();
        // Comes before AddText, so that the text is registered with its size already set.
        Measure();
        if (Node.Above<Layer.ISubLayer>() is { } layer) NativeTextService.AddText(this, layer.GetId());
        initialized = true;
    }

    protected override void OnLate()
    {
        if (IsRealTime && IsTextDirty) NativeTextService.Update();
    }

    protected override void OnDisable()
    {
        isTextDirty = true;
        if (rawImage != null) rawImage.Enabled = false;
    }

    protected override void OnDestroy() => NativeTextService.RemoveText(this);

    void Measure()
    {
        // Without a box there is nothing to size; OnStart measures again.
        if (Node is not Engine.Box) return;

        // Width goes first, so that the height is measured once the box has its new width.
        UpdateWidth();
        UpdateHeight();
    }
}
