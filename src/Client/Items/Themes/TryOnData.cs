namespace Varnel.Ostrel.Items;

/// <summary>What a shop lets the player try on, and where to return afterwards.</summary>
[Serializable]
public sealed class TryOnData
{
    public SceneType OnBackScene;
    public string OnBackScheme = "";
    public List<string> TryOnItemIds = [];

    /// <summary>The stores of the themes tried on.</summary>
    public List<string> TryOnThemeIds = [];
    public List<string> TryOnPresentIds = [];
}
