namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Reactions;

/// <summary>Shows the player's own reaction to a photo. A tap withdraws it, or gives a heart.</summary>
public sealed class AlbumReactionSelectButton : Component
{
    const float PopScale = 1.6f;

    [FromTemplate] Q7Button openButton = null!;
    [FromTemplate] Image onIcon = null!, offIcon = null!;
    [FromTemplate] PeloraNoteReactionSpriteHolder spriteHolder = null!;

    ReactionType selectType;

    /// <summary>The reaction that the player wants now.</summary>
    public Observable<ReactionType> SelectObservable =>
        openButton.Clicked.Select(_ => selectType == ReactionType.NoneReaction ? ReactionType.Love2 : ReactionType.NoneReaction);

    /// <summary>The player wants to choose among all reactions.</summary>
    public Observable<Unit> HoldObservable => openButton.Held;

    /// <summary>Shows the reaction as it is, and pops at each change, until the result is disposed.</summary>
    public IDisposable Follow(Observable<ReactionType> reaction) =>
        reaction.Index().Subscribe(change => UpdateReaction(change.Item, anim: change.Index > 0));

    void UpdateReaction(ReactionType type, bool anim)
    {
        selectType = type;
        onIcon.Sprite = spriteHolder.Get(type);
        onIcon.Node.Active = onIcon.Sprite != null;
        offIcon.Node.Active = onIcon.Sprite == null;

        var icons = onIcon.Node.Parent!;
        Tween.Kill(icons);
        icons.Scale = Vector3.One;
        if (anim) _ = new Sequence(icons).Then(icons.TweenScale(new(PopScale), 0.1)).Then(icons.TweenScale(Vector3.One, 0.12));
    }
}
