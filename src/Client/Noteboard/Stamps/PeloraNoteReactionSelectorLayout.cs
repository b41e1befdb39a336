/*
 * Turns taps on an unfolding box of stamps into one stream of choices for its subscribers. Refresh
 * builds the stamps and wires the taps, and UpdateMyReaction tells which stamp the player has now.
 * That stamp decides whether a tap on the open button withdraws it or folds and unfolds the box.
 * The component doesn't record a choice itself: it raises it and keeps its icon until
 * UpdateMyReaction is called.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Reactions;

/// <summary>A button that unfolds the stamps to choose from. While it shows the player's own stamp, a tap withdraws that instead.</summary>
public sealed class PeloraNoteReactionSelectorLayout : Component
{
    const double UnfoldDuration = 0.1;

    [FromTemplate] Q7Button openButton = null!;
    [FromTemplate] Image openButtonOnIcon = null!, openButtonOffIcon = null!;
    [FromTemplate] Box itemContainer = null!;
    [FromTemplate] PeloraNoteReactionItemLayout itemTemplate = null!;
    [FromTemplate] PeloraNoteReactionSpriteHolder spriteHolder = null!;

    readonly Signal<ReactionType> chosen = new();
    bool isTutorial, created;
    ReactionType selectedReactionType;

    /// <summary><see cref="ReactionType.NoneReaction"/> withdraws the player's stamp.</summary>
    public Observable<ReactionType> ReactionSubject => chosen;

    /// <param name="isTutorial">Taps do nothing.</param>
    /// <param name="reactionTypes">Only those of the first call count.</param>
    public void Refresh(bool isTutorial, IEnumerable<ReactionType> reactionTypes)
    {
        // Stored before the early return, so a later call can still switch the tutorial on or off
        // although the stamps are already built.
        this.isTutorial = isTutorial;
        if (created) return;

        created = true;
        foreach (var (item, type) in itemTemplate.Repeat(reactionTypes))
        {
            item.Setup(type);
            item.SelectObservable.Subscribe(_ => OnClickReaction(type)).AddTo(item);
        }
        openButton.Clicked.Subscribe(_ => OnClickOpen()).AddTo(this);
    }

    public void UpdateMyReaction(ReactionType type)
    {
        selectedReactionType = type;
        openButtonOnIcon.Sprite = spriteHolder.Get(type);
        // The sprite decides, not the type: a type for which the holder has no sprite shows the
        // off icon, so exactly one of the two icons is active.
        openButtonOnIcon.Node.Active = openButtonOnIcon.Sprite != null;
        openButtonOffIcon.Node.Active = openButtonOnIcon.Sprite == null;
    }

    public void ShowReactionList()
    {
        // An unfolding still under way is stopped first, or two tweens would drive the same scale.
        // The box then grows from no width to its full width.
        Tween.Kill(itemContainer);
        itemContainer.Scale = new(0, 1, 1);
        itemContainer.Active = true;
        _ = itemContainer.TweenScale(Vector3.One, UnfoldDuration).Ease(Ease.OutSine);
    }

    public void HideReactionList() => itemContainer.Active = false;

    void OnClickOpen()
    {
        if (isTutorial) return;

        if (selectedReactionType != ReactionType.NoneReaction) OnClickReaction(ReactionType.NoneReaction);
        else if (itemContainer.Active) HideReactionList();
        else ShowReactionList();
    }

    void OnClickReaction(ReactionType type)
    {
        if (isTutorial) return;

        chosen.Raise(type);
        HideReactionList();
    }
}
