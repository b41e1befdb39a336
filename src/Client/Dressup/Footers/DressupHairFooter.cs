namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;

/// <summary>Sets, front hair and back hair are three views of the same items, so a band joins their tabs.</summary>
public sealed class DressupHairFooter : DressupSubFooter
{
    [FromTemplate] Node hairTabBacground = null!;
    [FromTemplate] Color hairColor, accessoryColor;

    /// <summary>False where all tabs belong together.</summary>
    bool needsBand = true;

    public void SetCharacterCreateMode(bool enable)
    {
        needsBand = !enable;
        ShowTabs(category => !enable || category != DetailCategory.AccessoryHair);
    }

    protected override void ShowHighlight()
    {
        hairTabBacground.Active = needsBand && CurrentCategory.IsHairType();
        Highlight.Color = CurrentCategory.IsHairType() ? hairColor : accessoryColor;
    }
}
