/*
 * Builds an item for each reaction type when created and raises the type of a tapped one through
 * chosen. The picker listens to that signal itself, so a choice and a tap on cancelReaction both
 * end in CloseSelect.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Noteboard;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Reactions;

/// <summary>A row of all reactions, which unfolds above the heart. A choice closes it, and so does a tap beside it.</summary>
public sealed class AlbumReactionPicker : Component
{
    const double UnfoldTime = 0.1;

    [FromTemplate] Q7Button cancelReaction = null!;
    [FromTemplate] Box selectObject = null!;
    [FromTemplate] PeloraNoteReactionItemLayout itemTemplate = null!;

    readonly Signal<ReactionType> chosen = new();

    public Observable<ReactionType> SelectObservable => chosen;

    public void OpenSelect()
    {
        // Opening again while open would restart the unfolding from zero width.
        if (selectObject.Active) return;

        selectObject.Scale = new(0, 1, 1);
        selectObject.Active = cancelReaction.Node.Active = true;
        _ = selectObject.TweenScale(Vector3.One, UnfoldTime).Ease(Ease.OutSine);
    }

    void CloseSelect()
    {
        // A choice can come within the 0.1 seconds of unfolding, so the tween is stopped before
        // its box is hidden.
        Tween.Kill(selectObject);
        selectObject.Active = cancelReaction.Node.Active = false;
    }

    protected override void OnCreate()
    {
        foreach (var (item, type) in itemTemplate.Repeat(PeloraNoteDefine.ReactionTypes))
        {
            item.Setup(type);
            item.SelectObservable.Subscribe(_ => chosen.Raise(type)).AddTo(this);
        }
        cancelReaction.Clicked.Merge(chosen.AsUnitObservable()).Subscribe(_ => CloseSelect()).AddTo(this);
    }
}
