/*
 * Changes the player's missions, login boards and quest counts directly on the server, each word
 * by one call through drive.AsPlayer.
 */
namespace Desktop;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.Quests;

/// <summary>Words that move quests and login boards on.</summary>
static class Quests
{
    [Word("unlock", Reloads = true)]
    static void Unlock(Drive drive, string rest) => drive.AsPlayer(FirstMissions.Skip);

    [Word("stamps", Reloads = true)]
    static void Stamps(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        foreach (var board in call.All<BoardState>(call.Me).Select(call.Edit))
        {
            board.Cell = int.Parse(rest);
            // Dated yesterday, so that the board doesn't count as stamped today.
            board.StampedOn = call.Today.AddDays(-1);
        }
    });

    [Word("did", Reloads = true)]
    static void Did(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        if (rest.Split(' ') is not [var name, var number, .. var details] || !Enum.TryParse<QuestTask>(name, out var task))
            throw new InvalidOperationException("It takes a task such as Watering, a number, and perhaps details");

        // Details may be empty: "did Watering 3" counts 3 with none.
        call.Count(task, int.Parse(number), details);
    });
}
