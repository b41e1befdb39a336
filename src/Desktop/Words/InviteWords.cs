/*
 * Plays the player's part outside the game: typing an account's code into the phone, and fetching
 * the page the game has opened to check its text.
 */
namespace Desktop;

using Engine;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;

/// <summary>Words for what a player does outside the game when inviting or linking.</summary>
static class InviteWords
{
    [Word("typecode")]
    static void TypeCode(Drive drive, string name)
    {
        // Filled by the server call and typed only after it. "own" means the player, any other
        // name a neighbour.
        var code = "";
        drive.AsPlayer(call => code = call.Get<AccountState>(name == "own" ? call.Me : Neighbours.Named(call, name)).Mycode);
        drive.Phone.Type(code);
    }

    [Word("browse")]
    static void Browse(Drive drive, string text)
    {
        using var browser = new HttpClient();
        var page = "";
        Drive.Await(async () => page = await browser.GetStringAsync(Device.OpenedUrl));
        // Searches the raw source of the page, and case counts. A failed request throws earlier.
        if (!page.Contains(text)) throw new InvalidOperationException($"The page says: {page}");
    }
}
