/*
 * Marks an item by side with a coloured frame and a letter. The corner shape is settled once, on
 * creation, while Setup can change the side again and again.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;

/// <summary>The frame and letter on an item that is wished for or offered.</summary>
public sealed class ItemExchangeFrame : Component
{
    [FromTemplate] Color wishColor, giveColor;
    [FromTemplate] Node rootObject = null!;
    [FromTemplate] Q7Image frameImage = null!;
    [FromTemplate] Label label = null!;
    [FromTemplate] bool isRoundCorner;
    [FromTemplate] Sprite roundCornerSprite = null!;
    [FromTemplate] Sprite squareCornerSprite = null!;
    [FromTemplate] Vector2 roundCornerTextPosition = new(-3, 3);
    [FromTemplate] Vector2 squareCornerTextPosition = new(-2, 3);

    public void Setup(PeloraNoteExchangeItemType type)
    {
        // All stands for no side and hides the whole mark. Colour and letter then keep their old
        // values until a later call with a side sets them.
        rootObject.Active = type != PeloraNoteExchangeItemType.All;
        if (!rootObject.Active) return;

        // Whatever is neither All nor Wish is shown as offered.
        var isWish = type == PeloraNoteExchangeItemType.Wish;
        frameImage.Color = isWish ? wishColor : giveColor;
        label.Text = isWish ? "求" : "譲";
    }

    protected override void OnCreate()
    {
        // One flag picks both sprite and text position, since the letter sits differently in each
        // corner shape.
        frameImage.Sprite = isRoundCorner ? roundCornerSprite : squareCornerSprite;
        label.Box.Shift = isRoundCorner ? roundCornerTextPosition : squareCornerTextPosition;
    }
}
