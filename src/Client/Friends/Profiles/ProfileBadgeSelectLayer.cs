/*
 * Lets the player pick a badge and hands the choice back only when the apply button is tapped.
 * Setup puts the worn badge into the selection that all cells share; taps change that selection,
 * and Apply passes its id to the callback, empty for none, before closing.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto.Master;

/// <summary>Picks one of the player's badges, or by a second tap none.</summary>
[Screen(SubLayerType.ProfileBadgeSelect, LayerType.Middle, LayerStyle.Sheet)]
public sealed class ProfileBadgeSelectLayer : AbstractSubLayer
{
    const double SlideSeconds = 0.2, NameSeconds = 1;

    [FromTemplate] Q7Button applyButton = null!;
    [FromTemplate] Node emptyObject = null!;
    [FromTemplate] ProfileBadgeLayout layout = null!;
    [FromTemplate] Group nameTemplate = null!;

    readonly Property<string> selected = new("");
    string beforeEquipedId = "";
    Action<string>? onSelect;

    public override bool IgnoreCurtainBack => true;

    public void Setup(string equiped, IReadOnlyList<ClientItemMst> badges, Action<string> onSelect)
    {
        this.onSelect = onSelect;
        // Set before the cells are built, because they take their frames from it.
        selected.Value = beforeEquipedId = equiped;
        emptyObject.Active = badges.Count == 0;
        layout.Setup(badges, selected, badge =>
        {
            selected.Value = badge.Id == selected.Value ? "" : badge.Id;
            ShowNameAsync(badge.Name).Forget(Gone);
        });
    }

    protected override void OnCreate()
    {
        applyButton.Clicked.Subscribe(_ => Apply()).AddTo(this);
    }

    /// <summary>A new badge has a sound of its own in the editor.</summary>
    void Apply()
    {
        // The tap sound is played just when the choice is empty or unchanged.
        if (selected.Value == "" || selected.Value == beforeEquipedId) PlaySe(UISeType.Tap.ToName());
        onSelect?.Invoke(selected.Value);
        Close();
    }

    /// <summary>
    /// Each call spawns its own plate, so names from quick taps can overlap.
    /// </summary>
    async Task ShowNameAsync(string name)
    {
        var plate = nameTemplate.Spawn(nameTemplate.Node.Parent!);
        plate.Node.Find("Text")!.Get<Label>()!.Text = name;
        // The layout is brought up to date with the new text first, because the slide's distance
        // is the plate's width: at rest at 0 and 300 wide, it starts at 300 and slides back to 0.
        Layout.Now(plate.Box);
        var place = plate.Box.Shift;
        plate.Box.Shift += new Vector2(plate.Box.Rect.Width, 0);
        await plate.Box.TweenShift(place, SlideSeconds);
        await Wait.Seconds(NameSeconds, Gone);
        await plate.TweenAlpha(0, SlideSeconds);
        plate.Node.Destroy();
    }
}
