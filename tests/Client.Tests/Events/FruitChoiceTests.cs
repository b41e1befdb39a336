/*
 * Checks which message a choice of fruit gets when one exchange needs 10: 24 fruits with 3
 * exchanges left are 6 short of 30 and 4 above 20.
 */
namespace Client.Tests.Events;

using Varnel.Ostrel.Events;

public sealed class FruitChoiceTests
{
    [Theory]
    [InlineData(0, 0, "本日の交換上限に達しました")]
    [InlineData(0, 2, "木の実を選択してください")]
    [InlineData(25, 2, "本日の交換上限に達しているので5個減らしてください")]
    [InlineData(7, 2, "木の実を3個増やしてください")]
    [InlineData(24, 3, "木の実を6個増やすか4個減らしてください")]
    [InlineData(30, 3, null)]
    public void The_first_rule_that_a_choice_breaks_is_told(int fruit, int remaining, string? obstacle) =>
        Assert.Equal(obstacle, new FruitChoice(fruit == 0 ? [] : [new(new(), HaveAmount: 99, fruit)], NeedAmount: 10, remaining).Obstacle);
}
