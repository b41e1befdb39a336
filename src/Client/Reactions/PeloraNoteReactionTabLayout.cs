/*
 * A button that shows one stamp's picture and count; Setup fills it and hooks up the tap, and
 * UpdateCountLabel later changes the number alone.
 */
namespace Varnel.Ostrel.Reactions;

using Varnel.Ostrel.Proto;

/// <summary>A stamp and how many have given it.</summary>
public sealed class PeloraNoteReactionTabLayout : Q7Button
{
    [FromTemplate] Image icon = null!;
    [FromTemplate] Label countLabel = null!;
    [FromTemplate] PeloraNoteReactionSpriteHolder spriteHolder = null!;

    public void Setup(ReactionType type, int count, Action onTap)
    {
        Node.Name = $"{type}Tab";
        icon.Sprite = spriteHolder.Get(type);
        // Without a sprite for the type the icon is hidden, while the count stays.
        icon.Node.Active = icon.Sprite != null;
        UpdateCountLabel(count);
        Clicked.Subscribe(_ => onTap()).AddTo(this);
    }

    public void UpdateCountLabel(int count) => countLabel.Text = $"{count}";
}
