/*
 * Adds the title menu, the clip buttons and the lock to a thread. Setup subscribes to the page, so
 * title, lock and buttons change with it while the layer is open. The buttons merely report taps;
 * their look follows the page's Watching value.
 */
namespace Varnel.Ostrel.Noteboard;

/// <summary>A player's page with its comments.</summary>
[Screen(SubLayerType.PeloraNoteThreadLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class PeloraNoteThreadLayer : AbstractPeloraNoteThreadLayer
{
    [FromTemplate] Q7Button optionButton = null!, clipOnButton = null!, clipOffButton = null!;
    [FromTemplate] Node lockIcon = null!;
    [FromTemplate] Color subjectColorIfConcealed;

    public Observable<Unit> OptionObservable => optionButton.Clicked;
    public Observable<Unit> ClipOnObservable => clipOnButton.Clicked;
    public Observable<Unit> ClipOffObservable => clipOffButton.Clicked;

    public void Setup(PeloraNoteData page)
    {
        ShowPage(page);
        // Read before the subscription can overwrite it, so the label gets its own colour back
        // when the title is no longer hidden.
        var plainColor = SubjectText.Color;
        page.Subject.CombineLatest(page.HasNgWordSubject, (subject, isHidden) => (subject, isHidden)).Subscribe(title =>
        {
            SubjectText.Text = title.isHidden ? "このタイトルには非表示ワードが含まれます" : title.subject;
            SubjectText.Color = title.isHidden ? subjectColorIfConcealed : plainColor;
        }).AddTo(this);
        page.Locked.Subscribe(isLocked => lockIcon.Active = isLocked && page.IsMine).AddTo(this);
        page.Watching.Subscribe(isClipped =>
        {
            // Never both at once, and neither on the player's own page.
            clipOnButton.Node.Active = !isClipped && !page.IsMine;
            clipOffButton.Node.Active = isClipped && !page.IsMine;
        }).AddTo(this);
    }
}
