/*
 * Joins three sliders into one editor whose events carry all three values at once. UpdateValue
 * chooses the sliders for a face part, shows or hides the frame and loads the values; the frame's
 * TakesHits doubles as the active flag that lets events through.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Proto;

/// <summary>The sliders that move and scale one part of the face.</summary>
public sealed class DressupFaceEditor : Component
{
    const double FadeTime = 0.2;

    [FromTemplate] Group editorFrame = null!;
    [FromTemplate] DressupEditorSlider widthSlider = null!, heightSlider = null!, scaleSlider = null!;

    /// <summary>
    /// Switches at once, while the fade is still running, so a frame on its way out reports
    /// nothing.
    /// </summary>
    public bool IsActive => editorFrame.TakesHits;

    /// <inheritdoc cref="DressupEditorSlider.Began"/>
    public Observable<Unit> Began => Observable.Merge(widthSlider.Began, heightSlider.Began, scaleSlider.Began).Where(_ => IsActive);

    /// <summary>All three values, whichever of them the player has changed.</summary>
    public Observable<(float X, float Y, float Scale)> Changed =>
        Observable.Merge(widthSlider.Changed, heightSlider.Changed, scaleSlider.Changed)
            .Where(_ => IsActive)
            .Select(_ => (widthSlider.Value, heightSlider.Value, scaleSlider.Value));

    /// <summary>Shows the sliders that a part has, at its values.</summary>
    public void UpdateValue(ItemType category, FaceAdjustItem? data)
    {
        // Paired parts also move sideways; the nose and mouth only up and down. Other parts hide
        // the editor.
        var isPair = category is ItemType.Eye or ItemType.EyeBrow;
        var moves = isPair || category is ItemType.Nose or ItemType.Mouth;
        if (moves) SetSliderActive(height: true, width: isPair, scale: false);
        SetFaceEditorActive(moves, FadeTime);
        // Without data the sliders keep their previous values.
        if (data == null) return;

        // Restore is quiet, so loading values doesn't come back through Changed as an edit.
        widthSlider.Restore(data.PositionX);
        heightSlider.Restore(data.PositionY);
        scaleSlider.Restore(data.Scale);
    }

    public void SetSliderActive(bool height, bool width, bool scale)
    {
        heightSlider.SetUsable(height);
        widthSlider.SetUsable(width);
        // Hidden altogether, whereas the other two give way to a placeholder.
        scaleSlider.Node.Active = scale;
    }

    public void SetFaceEditorActive(bool active, double time)
    {
        // A repeated call leaves a running fade alone.
        if (IsActive == active) return;

        editorFrame.TakesHits = active;
        // Stops the opposite fade, which would otherwise work against the new one on the same
        // alpha.
        Tween.Kill(editorFrame);
        editorFrame.TweenAlpha(active ? 1 : 0, time);
    }
}
