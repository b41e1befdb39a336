/*
 * Checks how StageFit places two avatars side by side so that what they wear stays on the stage.
 * Each reach is a rectangle around the feet; the fit gives one scale and one sideways shift for
 * both figures, and Place turns the planned feet into the final ones.
 */
namespace Client.Tests.Avatar;

using System.Numerics;
using Engine;
using Varnel.Ostrel.Avatar;

public sealed class StageFitTests
{
    /// <summary>
    /// The hair reaches 1.5 + 1.75 = 3.25 sideways and 5.1 up, just past 3.2 and 5, and still must
    /// change nothing.
    /// </summary>
    static readonly Rect plain = Reach(left: 1, right: 1, top: 4), hair = Reach(left: 1.75f, right: 1.75f, top: 5.1f);
    /// <summary>
    /// The tail reaches -1.5 - 1.9 = -3.4, so a shift of 0.2 is enough while the other side has
    /// room.
    /// </summary>
    static readonly Rect wide = Reach(left: 1.9f, right: 1, top: 4);

    /// <summary>The stage is 6.4 wide and 5 high, and the avatars are meant to stand 3 apart.</summary>
    public static TheoryData<string, Rect, Rect, bool, bool> Pairs => new()
    {
        { "stands as planned in ordinary clothes, even where hair leaves the stage", hair, hair, false, false },
        { "moves aside for a wide tail", wide, plain, false, true },
        { "gets smaller between two", wide, Reach(left: 1, right: 1.9f, top: 4), true, false },
        { "gets smaller below a prize", Reach(left: 1, right: 1, top: 6), plain, true, false },
    };

    static Rect Reach(float left, float right, float top) => new(-left, 0, left + right, top);

    [Theory]
    [MemberData(nameof(Pairs))]
    public void A_pair_keeps_hats_and_tails_on_the_stage(string what, Rect first, Rect second, bool getsSmaller, bool movesAside)
    {
        const float side = 3.2f, top = 5;
        Vector2[] feet = [new(-1.5f, 0), new(1.5f, 0)];

        var fit = StageFit.Of([(feet[0], 1, first), (feet[1], 1, second)], side, top);

        Assert.True((fit.Scale < 1, Math.Abs(fit.Shift) > 0.001f) == (getsSmaller, movesAside), $"{what}: {fit}");
        // Figures with the hair's reach are left out, as they may leave the stage.
        Assert.All(feet.Zip([first, second]).Where(figure => figure.Second != hair), figure =>
        {
            var at = fit.Place(figure.First);
            Assert.InRange(at.X + fit.Scale * figure.Second.Left, -side, side);
            Assert.InRange(at.X + fit.Scale * figure.Second.Right, -side, side);
            Assert.InRange(fit.Scale * figure.Second.Top, 0, top);
        });
    }
}
