namespace Varnel.Ostrel.Fleamarket;

/// <summary>Which store the scene is to show. The default is the player's own.</summary>
public sealed record FleaMarketLoadParam(bool IsMyStore = true, string MyCode = "", bool IsVisit = false, bool IsRandom = false)
{
    /// <summary>Reads "mycode=CODE", "visit=random", "visit=friend", or a code and a kind of visit with a comma between them.</summary>
    public static FleaMarketLoadParam FromScheme(string? scheme, string ownCode)
    {
        if (string.IsNullOrEmpty(scheme)) return new(MyCode: ownCode);

        return Array.ConvertAll(scheme.Split(','), piece => piece.Split('=')) switch
        {
            [[var first, var code], [var second, var kind]] when Is(first, "mycode") && Is(second, "visit") => Visit(kind, code),
            [[var key, var code, ..]] when Is(key, "mycode") => new(IsMyStore: code == ownCode, code, IsVisit: code != ownCode),
            [[var key, var kind, ..]] when Is(key, "visit") => Visit(kind, code: ""),
            _ => new(),
        };

        static bool Is(string key, string prefix) => key.StartsWith(prefix, StringComparison.Ordinal);

        static FleaMarketLoadParam Visit(string kind, string code) =>
            kind is "random" or "friend" ? new(IsMyStore: false, code, IsVisit: true, IsRandom: kind == "random") : new();
    }
}
