/*
 * Changes friendships and memories on the server, through a call made as the player or, for
 * deletions, as the neighbour.
 */
namespace Desktop;

using Varnel.Ostrel.Server.Memories;
using Varnel.Ostrel.Server.Notes;
using Varnel.Ostrel.Server.People;

/// <summary>Words about the neighbours.</summary>
static class People
{
    [Word("friends", Reloads = true)]
    static void Friends(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var count = int.Parse(rest);
        Neighbours.Befriend(call, count);
        // Only too few friends fail: with "friends 3", five pass and two throw.
        if (Friendships.All(call).Count() < count)
            throw new InvalidOperationException("There aren't so many neighbours: say 'fresh crowd' first");
    });

    /// <summary>This neighbour deletes all that they have written and saved.</summary>
    [Word("deletes")]
    static void Deletes(Drive drive, string name) => drive.AsPlayer(call =>
    {
        var neighbour = call.As(Neighbours.Named(call, name));
        // ToList takes a copy first, so the loop doesn't walk a sequence that Delete may be
        // changing.
        foreach (var page in Pages.Of(neighbour, neighbour.Me).ToList()) Pages.Delete(neighbour, page);
        foreach (var photo in Albums.Of(neighbour, neighbour.Me)) Albums.Delete(neighbour, photo);
    });
}
