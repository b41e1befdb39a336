/*
 * Pins how FleaMarketLoadParam.FromScheme turns a text of name=value parts into the store to load,
 * with the caller's own code as the fallback.
 */
namespace Client.Tests.Fleamarket;

using Varnel.Ostrel.Fleamarket;

public sealed class FleaMarketLoadParamTests
{
    /// <summary>
    /// Position counts: mycode followed by visit works, while the reverse order or a trailing comma
    /// means the own store with an empty code. A lone visit=friend=more still gives friend.
    /// </summary>
    [Theory]
    [InlineData("", "own", "ME")]
    [InlineData("mycode=ME", "own", "ME")]
    [InlineData("mycode=YOU", "friend", "YOU")]
    [InlineData("mycode=", "friend", "")]
    [InlineData("visit=random", "random", "")]
    [InlineData("visit=friend=more", "friend", "")]
    [InlineData("mycode=YOU,visit=random", "random", "YOU")]
    [InlineData("mycode=YOU,visit=friend", "friend", "YOU")]
    [InlineData("mycode=YOU,visit=Random", "own", "")]
    [InlineData("visit=random,mycode=YOU", "own", "")]
    [InlineData("mycode=YOU=2,visit=random", "own", "")]
    [InlineData("mycode=YOU,visit=random,", "own", "")]
    [InlineData("mycode", "own", "")]
    public void A_scheme_names_a_store_or_else_means_the_own(string scheme, string kind, string code) => Assert.Equal(
        new(IsMyStore: kind == "own", code, IsVisit: kind != "own", IsRandom: kind == "random"),
        FleaMarketLoadParam.FromScheme(scheme, ownCode: "ME"));
}
