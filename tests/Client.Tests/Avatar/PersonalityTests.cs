/*
 * Checks which actions a personality may choose, alone, in a pair or in a group of four. Choices
 * are random, so a fixed seed is set before each test and many draws are reduced to the set of
 * different results. Configurations come from the stage's helper and contain just the types that a
 * test needs.
 */
namespace Client.Tests.Avatar;

using Engine;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using static Varnel.Ostrel.Proto.AnimationType;

public sealed class PersonalityTests
{
    public PersonalityTests()
    {
        // The seed makes the draws repeatable, and the table of types must be filled before a
        // personality is asked for its actions.
        Dice.Seed(1);
        AnimationTypeDefine.Initialize(Enum.GetValues<AnimationType>());
    }

    /// <summary>
    /// Two hundred draws make it very unlikely that a possible outcome is missed. Equality with the
    /// full list thus shows both that each one occurs and that no other does. Ordinal order keeps
    /// the comparison independent of the culture.
    /// </summary>
    static string[] Outcomes(Func<IEnumerable<string>> draw) =>
        [.. Enumerable.Range(0, 200).Select(_ => string.Join(' ', draw())).Distinct().Order(StringComparer.Ordinal)];

    [Fact]
    public void A_pair_does_only_what_both_can_in_either_role()
    {
        PersonalityConfig[] pair = [Stage.Personality([Duo1A, Duo1B, Duo3A, Duo3B]), Stage.Personality([Duo1A, Duo1B, Duo3A])];

        // Duo3 never comes, because the second avatar lacks Duo3B and the pair must be able to
        // swap roles. The empty string stands for a draw without an action.
        Assert.Equal(["", "Duo1A Duo1B", "Duo1B Duo1A"], Outcomes(() => AnimationTypeDefine.GetRandomCoordAnimationPaths(pair)));
    }

    /// <summary>
    /// Both conditions are needed: the same perfume and a ratio that allows it. If either fails,
    /// null is expected and not an empty result.
    /// </summary>
    [Theory]
    [InlineData("a", 100, true)]
    [InlineData("a", 0, false)]
    [InlineData("b", 100, false)]
    public void Avatars_of_one_perfume_have_actions_of_their_own(string secondPerfume, int ratio, bool expected)
    {
        var pair = new[] { "a", secondPerfume }.Select(id => Stage.Personality([Bivar2A, Bivar2B], id, new() { BivarRatio = ratio }));

        Assert.Equal(expected, AnimationTypeDefine.GetRandomCoordAnimations(pair) != null);
    }

    [Fact]
    public void On_a_visit_the_pairs_swap_parts_but_stay_together()
    {
        var four = Enumerable.Repeat(Stage.Personality([VisitAction2A, VisitAction2B, VisitAction2C, VisitAction2D]), 4);

        // Four letters have 24 orders, but only two are allowed: A stays beside B and C beside D,
        // while the pairs change places.
        Assert.Equal(["A B C D", "C D A B"],
            Outcomes(() => AnimationTypeDefine.GetVisitCoordAnimationPaths(four).Select(path => path[^1..])));
    }

    [Theory]
    [InlineData(100, 0, "Sitting")]
    [InlineData(0, 100, "Personality")]
    [InlineData(0, 0, "Solo")]
    public void Alone_an_avatar_runs_or_acts_by_its_ratios(int sit, int own, string other)
    {
        AnimationType[] types = [Run, Sitting, .. AnimationTypeDefine.PersonalityActions, .. AnimationTypeDefine.SoloSimpleActions];
        var config = Stage.Personality(types, param: new() { SitRatio = sit, PersonalityRatio = own });
        // The digits at the end are cut off, so that the numbered actions of one kind count as one
        // outcome.
        var kinds = Outcomes(() => [config.GetSoloSimpleActionPath().TrimEnd("0123456789".ToCharArray())]);

        Assert.Equal(new[] { "Run", other }.Order(StringComparer.Ordinal), kinds);
    }

    [Fact]
    public void The_personality_s_actions_come_in_turn()
    {
        var config = Stage.Personality([Personality1, Personality4]);
        var index = 0;
        var played = new AnimationType[4];
        // The returned index must be handed to the next call. With two actions, the third call
        // wraps round to the first.
        for (var i = 0; i < played.Length; i++) index = config.GetPersonalityAction(index, out played[i]);

        Assert.Equal([Personality1, Personality4, Personality1, Personality4], played);
    }
}
