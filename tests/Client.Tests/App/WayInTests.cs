/*
 * Drives a whole game through Play and uses its heard callback, where a test may throw or block,
 * to see what failed and late answers do to the client.
 */
namespace Client.Tests.App;

using System.Collections.Concurrent;
using Grpc.Core;

public sealed class WayInTests
{
    /// <summary>Nothing may stay on the screen for ever, whatever fails on the way.</summary>
    [Theory]
    [InlineData(StatusCode.FailedPrecondition, 400, "odd")]
    [InlineData(StatusCode.FailedPrecondition, 400, "ConcurrentRPCCallMaxCountLimit")]
    [InlineData(StatusCode.Internal, 500, "system_err")]
    public async Task A_patient_player_gets_into_the_room_although_each_call_fails_once(StatusCode status, int code, string name)
    {
        var asked = new ConcurrentDictionary<string, int>();

        using var game = await Play.InRoomAsync(heard: line =>
        {
            // AddOrUpdate gives 1 only when a path, the text before the first blank, is heard for
            // the first time: "/a x" throws, a later "/a y" passes.
            if (line.StartsWith('/') && asked.AddOrUpdate(line.Split(' ')[0], 1, static (_, times) => times + 1) == 1)
                throw new RpcException(new(status, $$"""{"statusCode":{{code}},"messageCode":"{{name}}","message":"no"}"""));
        });

        Assert.True(asked.Count > 15);
    }

    [Fact]
    public void An_answer_to_the_game_that_was_left_does_not_reach_the_next()
    {
        // Starts open so that the game can be set up; the Reset below then holds back later
        // answers.
        using var answers = new ManualResetEventSlim(true);
        using var game = new Play(heard: _ => answers.Wait());
        answers.Reset();
        var answered = false;
        var late = game.App.RegularUpdateAsync(() => answered = true, null);
        game.Phone.StepUnanswered();

        // The user data goes while the answer is still held, so the call has to end without its
        // callback.
        game.App.ResetUserData();
        answers.Set();
        Assert.True(game.Phone.Until(() => late.IsCompleted));

        Assert.False(answered);
    }
}
