namespace Varnel.Ostrel.Gacha;

/// <summary>What the memory event and its key item are called.</summary>
public static class ReproductGachaEventDefines
{
    public const string Title = "ビヴァルズメモリー", ItemName = "カケラ";

    /// <summary>So many minutes before a memory's end its countdown warns.</summary>
    public const int RemainBorder = 5;
}
