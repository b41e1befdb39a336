/*
 * Keeps access tokens in memory, each with its player and its end, and clears out the ended ones
 * whenever another is opened.
 */
namespace Varnel.Ostrel.Server.World;

using System.Security.Cryptography;

/// <summary>Who may act for whom: access tokens, which end with the server.</summary>
public sealed class Sessions
{
    readonly Dictionary<string, (long Player, long Until)> tokens = [];

    public string Open(long player, long now, long until)
    {
        Close(session => session.Until <= now);
        var token = RandomNumberGenerator.GetHexString(64, lowercase: true);
        tokens.Add(token, (player, until));
        return token;
    }

    /// <summary>
    /// A token whose end equals now is already over, just as Open counts it.
    /// </summary>
    public long? Find(string token, long now) => tokens.TryGetValue(token, out var session) && now < session.Until ? session.Player : null;

    public void CloseAll(long player) => Close(session => session.Player == player);

    void Close(Func<(long Player, long Until), bool> over)
    {
        // A Dictionary allows removals while it is enumerated; an addition here would throw.
        foreach (var (token, session) in tokens)
        {
            if (over(session)) tokens.Remove(token);
        }
    }
}
