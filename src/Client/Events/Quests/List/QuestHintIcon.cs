/*
 * Shows a quest's hint as a square, at the sprite's own size, as a fruit's thumbnail, or not at
 * all. Show sets both pictures anew on each call, so a row can go from one quest to another.
 */
namespace Varnel.Ostrel.Events;

/// <summary>The picture on a row that opens the quest's hint.</summary>
public sealed class QuestHintIcon : Component
{
    const float IconLength = 100, FruitLength = 85;

    [FromTemplate] Q7Button hintButton = null!;
    [FromTemplate] Q7Image hintImage = null!;
    [FromTemplate] Q7Image fruitImage = null!;
    [FromTemplate] QuestHintSpriteHolder hintImageSprite = null!;

    public enum Look { None, Square, Native, Fruit }

    public Observable<Unit> Clicked => hintButton.Clicked;

    public void Show(QuestData quest, Look look)
    {
        Node.Active = look != Look.None;
        fruitImage.Node.Active = look == Look.Fruit;
        hintImage.Node.Active = look != Look.Fruit;
        hintImage.Sprite = hintImageSprite.Get(quest.Master.Task);
        // The other looks set the size back, or a native size from an earlier quest would remain.
        if (look == Look.Native) hintImage.NativeSize();
        else hintImage.Box.Resize(new(IconLength));
        // Only the fruit needs a thumbnail, that of the quest's ConditionItemId.
        if (look != Look.Fruit) return;

        fruitImage.Box.Resize(new(FruitLength));
        fruitImage.SetItemThumbnailAsync(IconSize.S, quest.Master.ConditionItemId, setNativeSize: false, variant: "");
    }
}
