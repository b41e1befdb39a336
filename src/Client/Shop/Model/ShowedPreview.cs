namespace Varnel.Ostrel.Shop;

/// <summary>The shops whose room item has played its animation by itself on this device.</summary>
[Serializable]
public sealed class ShowedPreview
{
    public List<string> shopFureai = [];
}
