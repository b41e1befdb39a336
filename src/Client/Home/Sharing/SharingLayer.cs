/*
 * Switches one screen between three uses and reports the player's decision through callbacks. Each
 * setup method goes through Begin, which resets the texts, callbacks and fruit list, and then
 * changes what its own use needs. The buttons are connected in OnOpen and read the callbacks at
 * the moment of the tap, so a setup may come after the opening. An empty fruit list marks the uses
 * without a choice, and OnNext decides by it.
 */
namespace Varnel.Ostrel.Home;

/// <summary>Lies over the room during fruit sharing: the choice, the invitation to take, and the message after a pass.</summary>
[Screen(SubLayerType.SharingLayer, LayerType.Middle)]
public sealed class SharingLayer : AbstractSubLayer
{
    const string WishText = "ペロリンがおすそわけにでかけたいみたいです";
    const string TakeText = "ペロリンがなにか持ってきたみたい\n見せたくてそわそわしています";
    const string PassedText = "ペロリンが木の実を必要とする人に\nおすそわけして来てくれます\n数日中にあなたにも木の実の\nおすそわけが届くといいですね！";

    /// <summary>For one, two and three fruit.</summary>
    static readonly string[] ChoiceTexts =
    [
        "この木の実をおすそわけに持って行ってもらいますか？",
        "どちらの木の実をおすそわけに持って行ってもらいますか？",
        "どの木の実をおすそわけに持って行ってもらいますか？",
    ];

    [FromTemplate] Q7Button bgButton = null!;
    [FromTemplate] Q7Button nextButton = null!;
    [FromTemplate] Label nextLabel = null!;
    [FromTemplate] Q7Button sharingButton = null!;
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Node messageBox = null!;
    [FromTemplate] Label message = null!;
    [FromTemplate] Node seal = null!;
    [FromTemplate] Q7Image thumb = null!;
    [FromTemplate] Node footer = null!;
    [FromTemplate] Node tapToClose = null!;
    [FromTemplate] Node choice = null!;
    [FromTemplate] Q7Toggle anonymous = null!;

    IReadOnlyList<SharingLayerData> fruits = [];
    int selected;
    Action<string, bool>? onSelect;
    Action? onClose;
    Action? actionTutorial;

    public override bool IgnoreBack => true;

    /// <summary>
    /// Looked up on first use and then kept. A slot's place in this list is also the index of its
    /// fruit.
    /// </summary>
    IReadOnlyList<SharingFruitSlot> Slots => field ??= Node.Below<SharingFruitSlot>(sleeping: true);

    /// <summary>Offers one to three fruit. After a tap on an avatar it first tells of their wish to go out.</summary>
    /// <param name="onSelect">Gets the fruit's id and whether the player stays anonymous.</param>
    public void Setup(
        IReadOnlyList<SharingLayerData> fruits, bool loadAnonymous, bool isFromAvorinTap, bool isTutorial,
        Action<string, bool> onSelect, Action onClose)
    {
        Begin(WishText, "おすそわけする", onSelect, onClose);
        // Has to follow Begin, which empties the list. It is cut to the number of slots, so
        // ChoiceTexts needs a text for each count up to that number.
        this.fruits = [.. fruits.Take(Slots.Count)];
        anonymous.SetIsOnWithoutNotify(loadAnonymous);
        if (!isFromAvorinTap) ShowChoice();
        // Comes last because Begin shows the message box, which the tutorial wants hidden.
        HideMessageBox(isTutorial);
    }

    /// <summary>
    /// The fruit list stays empty, so OnNext calls onSelect at the first tap. The id and the
    /// anonymity that come with it mean nothing here and are dropped.
    /// </summary>
    public void SetupTakeMode(Action onSelect, Action onClose) => Begin(TakeText, "見てみる", (_, _) => onSelect(), onClose);

    /// <summary>A tap anywhere closes it.</summary>
    public void SetupPassMessage(Action onClose)
    {
        Begin(PassedText, "", onSelect: null, onClose);
        // Begin has just shown the footer, so hiding it earlier would have no effect.
        footer.Active = false;
        tapToClose.Active = true;
    }

    public void HideUI(bool isHide)
    {
        HideMessageBox(isHide);
        footer.Active = !isHide;
    }

    public void HideMessageBox(bool isHide)
    {
        messageBox.Active = !isHide;
        seal.Active = !isHide;
    }

    public void EnableCloseButton(bool isEnable) => closeButton.Interactable = isEnable;

    /// <summary>A tip's next step, which takes the place of the take's result.</summary>
    public void SetTutorialAction(Action actionTutorial)
    {
        EnableCloseButton(false);
        this.actionTutorial = actionTutorial;
    }

    /// <summary>Runs the tip's step once; false if there is none.</summary>
    public bool DoTutorialAction()
    {
        if (actionTutorial is not { } action) return false;

        // Cleared before the call, so the step can't run a second time and may itself set the next
        // one.
        actionTutorial = null;
        action();
        return true;
    }

    protected override Task OnOpen()
    {
        foreach (var (index, slot) in Slots.Index()) slot.Clicked.Subscribe(_ => SelectFruit(index)).AddTo(this);
        sharingButton.Clicked.Subscribe(_ => onSelect?.Invoke(fruits[selected].Item.Id, anonymous.On)).AddTo(this);
        nextButton.Clicked.Subscribe(_ => OnNext()).AddTo(this);
        // A tap on the background counts only while tapToClose is shown; otherwise a tap beside
        // the buttons would end the choice.
        closeButton.Clicked.Merge(bgButton.Clicked.Where(_ => tapToClose.Active)).Subscribe(_ =>
        {
            Close();
            onClose?.Invoke();
        }).AddTo(this);
        return base.OnOpen();
    }

    void Begin(string text, string next, Action<string, bool>? onSelect, Action onClose)
    {
        fruits = [];
        this.onSelect = onSelect;
        this.onClose = onClose;
        message.Text = text;
        nextLabel.Text = next;
        nextButton.Node.Active = true;
        choice.Active = false;
        HideUI(false);
    }

    /// <summary>
    /// After a tap on an avatar the fruit are already set, and this tap only leads from the wish to
    /// the choice. In take mode the list is empty, so the tap is the decision itself.
    /// </summary>
    void OnNext()
    {
        if (fruits.Count > 0) ShowChoice();
        else onSelect?.Invoke("", anonymous.On);
    }

    void ShowChoice()
    {
        EnableCloseButton(true);
        nextButton.Node.Active = false;
        choice.Active = true;
        // Two fruit give index 1, the text that asks which of the two. No fruit would give -1, so
        // a caller of Setup has to bring at least one.
        message.Text = ChoiceTexts[fruits.Count - 1];
        SelectFruit(0);
    }

    /// <summary>
    /// Redraws each slot, because the frame also has to leave the one chosen before. With two fruit
    /// a third slot gets null from ElementAtOrDefault and hides, so it can't be tapped to select an
    /// index beyond the list.
    /// </summary>
    void SelectFruit(int index)
    {
        selected = index;
        thumb.SetItemThumbnailExAsync(IconSize.S, fruits[index].Item.Id, setNativeSize: false);
        foreach (var (place, slot) in Slots.Index()) slot.Show(fruits.ElementAtOrDefault(place), isSelected: place == index);
    }
}
