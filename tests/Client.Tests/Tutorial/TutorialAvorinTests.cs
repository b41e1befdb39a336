/*
 * Plays one animation once on a test avatar and checks what follows: a return to standing, or a
 * call to the caller's own action, which then decides what comes next.
 */
namespace Client.Tests.Tutorial;

using Client.Tests.Avatar;
using Varnel.Ostrel.CharacterCreate;
using static Varnel.Ostrel.Proto.AnimationType;

public sealed class TutorialAvorinTests
{
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void After_a_single_pass_it_stands_unless_the_caller_takes_over(bool takesOver, float pose)
    {
        using var stage = new Stage();
        stage.AddClip("Idle", "<curve of='b_ALT.position.x' keys='0 0'/>");
        // Idle holds x at 0 and Thanks ends at 1, so the bone's position tells which clip the
        // avatar was left in.
        stage.AddClip("Thanks", "<curve of='b_ALT.position.x' keys='0 1'/>");
        stage.Animation.UpdatePersonality(Stage.Personality([Idle, Thanks]));
        stage.Animation.PlayDefault = false;
        var hasEnded = false;

        new TutorialAvorin(stage.Avatar).PlayAnimationOneShot(Thanks, takesOver ? () => hasEnded = true : null);
        stage.Run(2);

        Assert.Equal(takesOver, hasEnded);
        Assert.Equal(pose, stage["b_ALT"].Position.X);
    }
}
