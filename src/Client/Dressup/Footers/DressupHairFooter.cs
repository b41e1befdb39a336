namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;

/// <summary>Sets, front hair and back hair are three views of the same items, so a band joins their tabs.</summary>
public sealed class DressupHairFooter : DressupSubFooter
{
    [FromTemplate] Box hairTabBacground = null!;
    [FromTemplate] Color hairColor, accessoryColor;

    public void SetCharacterCreateMode(bool enable)
    {
        ShowTabs(category => !enable || category != DetailCategory.AccessoryHair);

        // Without the fourth tab the others are wider.
        if (enable) hairTabBacground.OffsetMax = hairTabBacground.OffsetMax with { X = Box.Rect.Width - hairTabBacground.OffsetMin.X };
    }

    protected override void ShowHighlight(double time)
    {
        hairTabBacground.Active = CurrentCategory.IsHairType();
        Highlight.Color = CurrentCategory.IsHairType() ? hairColor : accessoryColor;
    }
}
