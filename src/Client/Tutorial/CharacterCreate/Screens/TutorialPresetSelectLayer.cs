/*
 * Shows one set of cards at a time. Each Setup method adjusts the frame around the list and then
 * has AddItems replace the cards and fade them in. A click on a card only raises
 * SelectedObservable; the owner answers with UpdateSelected, which marks the card and enables the
 * confirm button. Confirming and going back are reported too, and the owner decides what to show
 * next.
 */
namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Tutorial;

/// <summary>A sheet of cards of which the player chooses one: for each phase of an avatar's look, and for the room's tree.</summary>
[Screen(SubLayerType.TutorialPresetSelect, LayerType.Back, LayerStyle.Page)]
public sealed class TutorialPresetSelectLayer : AbstractSubLayer
{
    const double FadeInDelay = 0.3, FadeInTime = 1, FadeOutTime = 0.2, ProgressTime = 0.2;

    /// <summary>One for each avatar.</summary>
    [FromTemplate] string[] textMain = [];

    [FromTemplate] string textSub = "";
    [FromTemplate] Label descriptionMainLabel = null!, descriptionSubLabel = null!;
    [FromTemplate] Q7Button confirmButton = null!, backButton = null!;
    [FromTemplate] Box sheet = null!, heading = null!;
    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] Slider progressSlider = null!;
    [FromTemplate] Image[] progressIcons = [];
    [FromTemplate] Material grayscaleMaterial = null!;
    [FromTemplate] Color doneColor, reachedTextColor, aheadTextColor;
    [FromTemplate] float treeSheetHeight;
    [FromTemplate] TutorialPresetSelectItem coordTemplate = null!, clothesTemplate = null!;
    [FromTemplate] TutorialPresetSelectItem personalityTemplate = null!, treeTemplate = null!;

    /// <summary>
    /// A card's position here can differ from its Index, since indexes without content are left
    /// out.
    /// </summary>
    readonly List<TutorialPresetSelectItem> entities = [];
    readonly Signal<int> selected = new();

    public Observable<int> SelectedObservable => selected;
    public Observable<Unit> ConfirmObservable => confirmButton.Clicked;
    public Observable<Unit> BackObservable => backButton.Clicked;

    /// <summary>
    /// The whole list fades and blocks clicks as one through this group.
    /// </summary>
    Group List => scrollRect.Node.Get<Group>()!;

    /// <summary>A card's picture fills the card.</summary>
    public Vector2 TextureSizeOf(CoordinateSelectionPhase phase) => TemplateOf(phase).Size;

    public void SetupHair(int avatarIndex, int count, Func<int, TutorialFashionPresetItem?> getElement)
    {
        ShowPhase(avatarIndex, CoordinateSelectionPhase.Hair);
        AddItems(coordTemplate, count, getElement, (card, preset) => card.UpdateTexture(preset.PresetImage));
    }

    /// <summary>For faces and clothes.</summary>
    public void SetupCoordinate(int avatarIndex, IReadOnlyList<Texture> textures, CoordinateSelectionPhase phase)
    {
        ShowPhase(avatarIndex, phase);
        AddItems(TemplateOf(phase), textures.Count, index => textures[index], (card, texture) => card.UpdateTexture(texture));
    }

    public void SetupPersonality(int avatarIndex, IReadOnlyList<Texture> textures, Func<int, ClientItemMst?> getElement)
    {
        ShowPhase(avatarIndex, CoordinateSelectionPhase.Personality);
        AddItems(personalityTemplate, textures.Count, getElement, (card, perfume) =>
        {
            // Takes the texture by the card's Index, so textures and getElement must follow the
            // same order. The count comes from the textures.
            card.UpdateTexture(textures[card.Index]);
            card.UpdateItem(perfume, IconType.Perfume, IconSize.S);
        });
    }

    public void SetupTree(int count, Func<int, ClientItemMst?> getElement)
    {
        heading.Active = false;
        sheet.Grow = sheet.Grow with { Y = treeSheetHeight };
        // The list grows upwards into the space of the hidden heading. The height is added to the
        // present offset, so call this once for a layer.
        scrollRect.Box.OffsetMax += new Vector2(0, heading.Rect.Height);
        ShowBackButton(false);
        AddItems(treeTemplate, count, getElement, (card, tree) => card.UpdateItem(tree, IconType.Pot, IconSize.L));
    }

    public async Task FadeOutAsync() => await List.TweenAlpha(0, FadeOutTime);

    public void UpdateSelected(int index)
    {
        foreach (var card in entities) card.Selected(index);
        // Enabled by the first choice; AddItems disables it again for the next set.
        confirmButton.Interactable = true;
    }

    /// <summary>
    /// Looks the card up by its Index, not by its position. A picture for an index without a card
    /// is dropped.
    /// </summary>
    public void UpdateTexture(int index, Thing picture) => entities.Find(card => card.Index == index)?.UpdateTexture(picture);

    /// <summary>
    /// The system's back acts as a click on the back button. Where that is hidden, as for hair and
    /// trees, it does nothing.
    /// </summary>
    protected override void OnBack(BackReason reason)
    {
        if (IsStill && backButton.Node.Active) backButton.Clicked.Raise(Unit.Default);
    }

    /// <summary>
    /// Hair and faces share the template for outfits.
    /// </summary>
    TutorialPresetSelectItem TemplateOf(CoordinateSelectionPhase phase) => phase switch
    {
        CoordinateSelectionPhase.Clothes => clothesTemplate,
        CoordinateSelectionPhase.Personality => personalityTemplate,
        _ => coordTemplate,
    };

    void ShowPhase(int avatarIndex, CoordinateSelectionPhase phase)
    {
        // The phase's number serves as the index of its icon, so the phases must count from 0 in
        // the order of the icons.
        var progress = (int)phase;
        descriptionMainLabel.Text = textMain[avatarIndex];
        descriptionSubLabel.Text = textSub;
        ShowBackButton(phase != CoordinateSelectionPhase.Hair);

        // The first icon lies at 0 and the last at 1. With four icons, progress 1 gives 1/3. The
        // 1f keeps this from being an integer division.
        var share = progress / (progressIcons.Length - 1f);
        Tween.Value(progressSlider, progressSlider.Value, share, ProgressTime, value => progressSlider.Value = value);
        foreach (var (step, disc) in progressIcons.Index())
        {
            // The current step counts as reached but not as done. At progress 2, discs 0 and 1 get
            // doneColor, disc 2 stays white with its mark shown, and later ones have a grey icon.
            var isReached = step <= progress;
            disc.TweenColor(step < progress ? doneColor : Color.White, ProgressTime);
            disc.Node.Find("now")!.Get<Image>()!.TweenAlpha(isReached ? 1 : 0, ProgressTime);
            disc.Node.Find("txt")!.Get<Label>()!.TweenColor(isReached ? reachedTextColor : aheadTextColor, ProgressTime);
            disc.Node.Find("icon")!.Get<Image>()!.Material = isReached ? null : grayscaleMaterial;
        }
    }

    void ShowBackButton(bool show) => backButton.Node.Active = show;

    /// <summary>Replaces the cards. An index without content gets none.</summary>
    void AddItems<T>(TutorialPresetSelectItem template, int count, Func<int, T?> getElement, Action<TutorialPresetSelectItem, T> fill)
        where T : class
    {
        foreach (var old in entities) old.Node.Destroy();
        entities.Clear();
        // Nothing is chosen among the new cards yet.
        confirmButton.Interactable = false;
        scrollRect.Content.Get<Grid>()!.Cell = template.Size;
        for (var index = 0; index < count; index++)
        {
            if (getElement(index) is not { } element) continue;

            var card = template.Node.Spawn(scrollRect.Content).Get<TutorialPresetSelectItem>()!;
            // The card keeps the index of its content, not a running number. If 1 of 0 to 2 has no
            // content, the cards report 0 and 2.
            card.Setup(index, OnSelected);
            fill(card, element);
            entities.Add(card);
        }
        scrollRect.Normalized = new(0, 1);

        // Ends the fade of the set before, which would otherwise work on the same alpha.
        Tween.Kill(List);
        List.Alpha = 0;
        // Clicks count only once the cards are fully visible, after 0.3 + 1 = 1.3 seconds.
        List.TakesHits = false;
        List.TweenAlpha(1, FadeInTime).Delay(FadeInDelay).OnDone(() => List.TakesHits = true);
    }

    void OnSelected(int index)
    {
        // A click while the layer closes is dropped, so the owner gets no choice for a sheet on
        // its way out.
        if (!IsClosing) selected.Raise(index);
    }
}
