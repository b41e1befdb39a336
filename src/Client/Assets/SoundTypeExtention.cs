namespace Varnel.Ostrel;

/// <summary>The keys of sounds. "None" has none.</summary>
public static class SoundTypeExtention
{
    static readonly AttributeCache<UISeType, string> uiSe = new();

    public static string ToName(this UISeType type) => uiSe[type];
}
