/*
 * Explains one quest in a sheet and offers a button towards the place where it can be done. Setup
 * fills everything from a QuestData, whose hint type decides the button's text and presence and
 * whether the picture is an item's thumbnail. The sheet goes nowhere itself: its opener listens to
 * SubmitClicked.
 */
namespace Varnel.Ostrel.Events;

/// <summary>Tells how a quest is done, and offers to go where it can be.</summary>
[Screen(SubLayerType.QuestHint, LayerType.Middle, LayerStyle.Sheet)]
public sealed class QuestHint : AbstractSubLayer
{
    const float MostUnscrolled = 160, ButtonSpace = 104;

    /// <summary>
    /// Has an entry for every type but None. A new type that is missing here would get a button
    /// with an empty text.
    /// </summary>
    static readonly Dictionary<QuestHintButtonType, string> SubmitTexts = new()
    {
        [QuestHintButtonType.RandomVisit] = "きままにへ",
        [QuestHintButtonType.FriendVisit] = "フレンドめぐりへ",
        [QuestHintButtonType.ReturnVisit] = "おかえしへ",
        [QuestHintButtonType.FruitCollection] = "バッジ図鑑へ",
        [QuestHintButtonType.Present] = "ギフトへ",
        [QuestHintButtonType.Shop] = "ショップへ",
        [QuestHintButtonType.Gacha] = "ガチャへ",
        [QuestHintButtonType.PeloraNote] = "ペローラノートへ",
        [QuestHintButtonType.PeloraNoteWithSearchText] = "ペローラノートへ",
        [QuestHintButtonType.Dressup] = "着せ替えへ",
        [QuestHintButtonType.PotLayout] = "模様替えへ",
        [QuestHintButtonType.Reproduct] = "スペシャルへ",
    };

    [FromTemplate] Label titleText = null!;
    [FromTemplate] Q7Button submitButton = null!;
    [FromTemplate] Label submitButtonText = null!;
    [FromTemplate] Q7Image hintImage = null!;
    [FromTemplate] QuestHintSpriteHolder spriteHolder = null!;
    [FromTemplate] Label hintDescription = null!;
    [FromTemplate] ScrollView scroll = null!;

    /// <summary>The hint stays open.</summary>
    public Observable<Unit> SubmitClicked => submitButton.Clicked;

    public void Setup(QuestData quest)
    {
        var master = quest.Master;
        titleText.Text = master.Title;
        hintDescription.Text = master.Hint;
        // Measured after the text is set, since the wanted height depends on it. Up to 160 the
        // text doesn't scroll.
        scroll.Enabled = hintDescription.WantedHeight > MostUnscrolled;
        submitButtonText.Text = SubmitTexts.GetValueOrDefault(quest.HintButtonType, "");
        submitButton.Node.Active = quest.HintButtonType != QuestHintButtonType.None;
        if (!submitButton.Node.Active) SelfTransform.OffsetMax -= new Vector2(0, ButtonSpace);

        var showsFruit = quest.HintButtonType is QuestHintButtonType.PeloraNote or QuestHintButtonType.PeloraNoteWithSearchText;
        // A task without a picture of its own keeps the sprite that the image already has.
        hintImage.Sprite = spriteHolder.Get(master.Task) ?? hintImage.Sprite;
        // A fruit's image is shown even without a sprite, because its thumbnail is only requested
        // on the next line.
        hintImage.Node.Active = showsFruit || hintImage.Sprite != null;
        if (showsFruit) hintImage.SetItemThumbnailAsync(IconSize.L, master.ConditionItemId, setNativeSize: false, variant: "");
    }
}
