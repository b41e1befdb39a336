namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.Master;

/// <summary>All that the odds screen shows.</summary>
/// <param name="FashionCoord">What each model on the stage wears.</param>
/// <param name="PotCoord">What stands in the stage's room.</param>
public sealed record Ratio(
    string ThemeName, string SubThemeName, ClientItemMst[][] FashionCoord, ClientItemMst[] PotCoord, RatioList[] RatioList,
    PresentParam[] PresentList);
