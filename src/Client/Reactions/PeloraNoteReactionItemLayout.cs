/*
 * Shows the picture of one reaction type and passes on the taps on it.
 */
namespace Varnel.Ostrel.Reactions;

using Varnel.Ostrel.Proto;

/// <summary>One stamp of the picker.</summary>
public sealed class PeloraNoteReactionItemLayout : Component
{
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Image image = null!;
    [FromTemplate] PeloraNoteReactionSpriteHolder spriteHolder = null!;

    public Observable<Unit> SelectObservable => button.Clicked;

    public void Setup(ReactionType type)
    {
        Node.Name = $"{type}";
        // A type without a sprite keeps the picture it had, at first the template's.
        image.Sprite = spriteHolder.Get(type) ?? image.Sprite;
    }
}
