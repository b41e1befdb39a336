namespace Client.Tests.Avatar;

using System.Numerics;
using Engine;
using Varnel.Ostrel.Avatar;

public sealed class StageFitTests
{
    static readonly Rect plain = Reach(left: 1, right: 1, top: 3), wide = Reach(left: 1.6f, right: 1, top: 3);

    /// <summary>The stage is 6.4 wide and 4 high, and the avatars are meant to stand 3 apart.</summary>
    public static TheoryData<string, Rect, Rect, bool, bool> Pairs => new()
    {
        { "fits as it is", plain, plain, false, false },
        { "moves aside for a wide hat", wide, plain, false, true },
        { "gets smaller between two", wide, Reach(left: 1, right: 1.6f, top: 3), true, false },
        { "gets smaller below a prize", Reach(left: 1, right: 1, top: 6), plain, true, false },
    };

    static Rect Reach(float left, float right, float top) => new(-left, 0, left + right, top);

    [Theory]
    [MemberData(nameof(Pairs))]
    public void A_pair_keeps_all_that_it_wears_on_the_stage(string what, Rect first, Rect second, bool getsSmaller, bool movesAside)
    {
        const float side = 3.2f, top = 4;
        Vector2[] feet = [new(-1.5f, 0), new(1.5f, 0)];

        var fit = StageFit.Of([(feet[0], 1, first), (feet[1], 1, second)], side, top);

        Assert.True((fit.Scale < 1, Math.Abs(fit.Shift) > 0.001f) == (getsSmaller, movesAside), $"{what}: {fit}");
        Assert.All(feet.Zip([first, second]), figure =>
        {
            var at = fit.Place(figure.First);
            Assert.InRange(at.X + fit.Scale * figure.Second.Left, -side, side);
            Assert.InRange(at.X + fit.Scale * figure.Second.Right, -side, side);
            Assert.InRange(fit.Scale * figure.Second.Top, 0, top);
        });
    }
}
