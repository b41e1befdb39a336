/*
 * Turns the editor's side buttons into one stream of layout actions and works out which of them
 * show. Setup has to run before ChangeCategory, since ChangeCategory reads the try-on flag that
 * Setup stores. Overview and pelorin states come in as observables and only move the toggles'
 * graphics. A tap changes nothing here by itself; it goes out through Actions or HideClicked, and
 * the listener answers through the other methods.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Room;

/// <summary>The layout editor's buttons that lie over the room, and the arrow that hides the whole interface.</summary>
public sealed class PotLayoutSideMenu : Component
{
    [FromTemplate] Node rightDownObject = null!;
    [FromTemplate] Node leftObject = null!;
    [FromTemplate] Q7Button buttonHide = null!;
    [FromTemplate] Node arrow = null!;
    [FromTemplate] Q7Button undoButton = null!;
    [FromTemplate] Q7Button resetButton = null!;
    [FromTemplate] Q7Button overviewButton = null!;
    [FromTemplate] ToggledGraphic overviewToggle = null!;
    [FromTemplate] Q7Button savePhotoButton = null!;
    [FromTemplate] Q7Button pelorinOnOffButton = null!;
    [FromTemplate] Node pelorinOnOffDisable = null!;
    [FromTemplate] ToggledGraphic pelorinOnOffToggle = null!;
    [FromTemplate] Node coordRootObject = null!;
    [FromTemplate] Q7Button coordSaveButton = null!;
    [FromTemplate] Node coordCountObject = null!;
    [FromTemplate] Label coordCount = null!;
    [FromTemplate] Q7Button coordGroupEditButton = null!;
    [FromTemplate] Node inTryOn = null!;

    bool isTryOn;

    public Observable<Unit> HideClicked => buttonHide.Clicked;

    /// <summary>
    /// Each read merges the clicks into a new stream. The hide button isn't among them, because it
    /// has HideClicked to itself.
    /// </summary>
    public Observable<LayoutAction> Actions => Observable.Merge(
        undoButton.Clicked.Select(_ => LayoutAction.Undo),
        resetButton.Clicked.Select(_ => LayoutAction.Reset),
        overviewButton.Clicked.Select(_ => LayoutAction.ZoomMode),
        savePhotoButton.Clicked.Select(_ => LayoutAction.SavePhotoLocal),
        pelorinOnOffButton.Clicked.Select(_ => LayoutAction.PelorinOnOff),
        coordSaveButton.Clicked.Select(_ => LayoutAction.CoordSave),
        coordGroupEditButton.Clicked.Select(_ => LayoutAction.CoordGroupEdit));

    public void Setup(Observable<bool> isOverview, Observable<bool> isPelorinOn, bool isTryOn)
    {
        this.isTryOn = isTryOn;
        inTryOn.Active = isTryOn;
        buttonHide.Node.Active = !isTryOn;
        isOverview.Subscribe(overviewToggle.Set).AddTo(this);
        isPelorinOn.Subscribe(pelorinOnOffToggle.Set).AddTo(this);
    }

    public void SetCoordCount(Observable<(int Count, int Max)> slots) =>
        slots.Subscribe(now => coordCount.Text = $"{now.Count}/{now.Max}").AddTo(this);

    /// <summary>
    /// Outside try-on, CoordGroup_B in COORDBOOK shows undo, reset and the group edit button, but
    /// no photo, save or count. WEARING switches undo, reset and the room set root off and the
    /// photo button on.
    /// </summary>
    public void ChangeCategory(LayoutCategory category, CoordGroupCategory group)
    {
        var edits = category != LayoutCategory.WEARING;
        var inBook = category == LayoutCategory.COORDBOOK;
        resetButton.Node.Active = undoButton.Node.Active = coordRootObject.Active = edits;
        savePhotoButton.Node.Active = !isTryOn && !edits;
        coordSaveButton.Node.Active = !isTryOn && !inBook;
        // The count and the group edit button exclude each other: the count belongs to the tab of
        // all sets, the edit button to a single group.
        coordCountObject.Active = !isTryOn && inBook && group == CoordGroupCategory.CoordGroup_All;
        coordGroupEditButton.Node.Active = !isTryOn && inBook && group != CoordGroupCategory.CoordGroup_All;
    }

    public void EnableUndo(bool enabled) => undoButton.Interactable = enabled;

    public void EnableReset(bool enabled) => resetButton.Interactable = enabled;

    /// <summary>The avatars can't be sent away while they play with an item.</summary>
    public void EnablePelorinoONOFFButton(bool enabled)
    {
        // One of the two nodes is active at any time, so the disabled look takes the place of the
        // button.
        pelorinOnOffButton.Node.Active = enabled;
        pelorinOnOffDisable.Active = !enabled;
    }

    /// <param name="height">By which the arrow rises when the menu is hidden, so that it stays in view.</param>
    public void SetHide(bool shown, float height)
    {
        arrow.Angles = new(0, 0, shown ? 0 : 180);
        rightDownObject.Active = leftObject.Active = shown;
        // The button is moved and not switched off, as it is what brings the menu back. With a
        // height of 80 it sits at Y 80 while hidden and at 0 while shown.
        buttonHide.Box.Shift = buttonHide.Box.Shift with { Y = shown ? 0 : height };
    }
}
