namespace Varnel.Ostrel.Gacha;

/// <summary>Switches a draw's scene to the rainbow that promises a super rare item.</summary>
public sealed class LootboxAnimation : Component
{
    [FromTemplate] Node[] normalObjects = [];
    [FromTemplate] Node[] rainbowObjects = [];

    public bool EnableKakuteiEffects
    {
        get;
        set
        {
            field = value;
            foreach (var part in normalObjects) part.Active = !value;
            foreach (var part in rainbowObjects) part.Active = value;
        }
    }
}
