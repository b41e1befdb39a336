namespace Desktop;

using Varnel.Ostrel.Server.People;

/// <summary>Words about the neighbours.</summary>
static class People
{
    [Word("friends", Reloads = true)]
    static void Friends(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var count = int.Parse(rest);
        Neighbours.Befriend(call, count);
        if (Friendships.All(call).Count() < count)
            throw new InvalidOperationException("There aren't so many neighbours: say 'fresh crowd' first");
    });
}
