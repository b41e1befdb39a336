namespace Engine;

/// <summary>A message from a page to the game, sent as a link: "game://open?url=…" has the path "open" and the argument "url".</summary>
public sealed record PageMessage(string Path, IReadOnlyDictionary<string, string> Args)
{
    internal static PageMessage Read(string address)
    {
        var rest = address[(address.IndexOf(':') + 1)..].TrimStart('/');
        var question = rest.IndexOf('?');
        var args = new Dictionary<string, string>();
        if (question >= 0)
        {
            foreach (var pair in rest[(question + 1)..].Split('&', StringSplitOptions.RemoveEmptyEntries))
            {
                var at = pair.IndexOf('=');
                if (at > 0) args[Uri.UnescapeDataString(pair[..at])] = Uri.UnescapeDataString(pair[(at + 1)..]);
            }
        }
        return new((question < 0 ? rest : rest[..question]).Trim('/'), args);
    }
}
