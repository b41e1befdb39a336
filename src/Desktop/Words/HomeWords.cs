/*
 * Writes the tree's water and sparkles, the energy and the pass straight into the player's server
 * state, so that a script can start from a chosen situation. The words replace the old values
 * instead of adding to them.
 */
namespace Desktop;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Words that change the own room's tree and the player's energy on the server.</summary>
static class HomeWords
{
    [Word("watered", Reloads = true)]
    static void Watered(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var tree = call.Edit<TreeState>(call.Me);
        tree.Water = int.Parse(rest);
        tree.Waterers.Clear();
        tree.Sparkles.Clear();
    });

    [Word("sparkles", Reloads = true)]
    static void Sparkles(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        // Fewer helpers than sparkles are reused in turn: 5 sparkles with 3 helpers take helpers
        // 0, 1, 2, 0, 1 and action types 0, 1, 0, 1, 0.
        var helpers = Neighbours.Pick(call, int.Parse(rest));
        call.Edit<TreeState>(call.Me).Sparkles =
        [
            .. Enumerable.Range(0, int.Parse(rest))
                .Select(index => new TreeState.Sparkle(helpers[index % helpers.Length], (TreeActionType)(index % 2))),
        ];
    });

    /// <summary>
    /// The state holds what is spent, not what is left: with a maximum of 100, "energy 30" stores
    /// 70.
    /// </summary>
    [Word("energy", Reloads = true)]
    static void Energy(Drive drive, string rest) =>
        drive.AsPlayer(call => call.Edit<Growth>(call.Me).SpentEnergy = call.Rules.Settings.EnergySetting.Max - int.Parse(rest));

    /// <summary>
    /// Counts 30 days from now, whatever was left of the pass.
    /// </summary>
    [Word("subscribe", Reloads = true)]
    static void Subscribe(Drive drive, string rest) =>
        drive.AsPlayer(call => call.Edit<Pass>(call.Me, "pass").Until = call.Now + 30 * Time.Day);
}
