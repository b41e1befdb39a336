namespace Varnel.Ostrel;

using System.Net;
using System.Text;
using System.Text.RegularExpressions;

/// <summary>Addresses and titles of the web pages.</summary>
public static partial class ExternalUrl
{
    static readonly Dictionary<ExternalUrlPage, string> titleCache = new()
    {
        [ExternalUrlPage.Notice] = "お知らせ",
        [ExternalUrlPage.Terms] = "利用規約",
        [ExternalUrlPage.Privacy] = "プライバシーポリシー",
        [ExternalUrlPage.License] = "ライセンス",
        [ExternalUrlPage.Howto] = "遊び方",
        [ExternalUrlPage.Settlement] = "資金決済法に基づく表示",
        [ExternalUrlPage.Transaction] = "特定商取引法の表記",
        [ExternalUrlPage.SubscriptionFaq] = "よくある質問",
        [ExternalUrlPage.SubscriptionGuideline] = "ガイドライン",
    };

    static IReadOnlyDictionary<ExternalUrlPage, string> urlCache = new Dictionary<ExternalUrlPage, string>();
    static Action<string, CancellationToken> readTip = static (_, _) => { };

    public static void Set(IReadOnlyDictionary<ExternalUrlPage, string> map) => urlCache = map;

    /// <param name="readTip">Shows the tip of this name, until the page has gone.</param>
    public static void SetTips(Action<string, CancellationToken> readTip) => ExternalUrl.readTip = readTip;

    public static string GetURL(ExternalUrlPage page) => urlCache.GetValueOrDefault(page, "");

    public static string GetTitle(ExternalUrlPage page) => titleCache.GetValueOrDefault(page, "");

    public static string GetStoreURL() => GetURL(ExternalUrlPage.AndroidStore);

    /// <summary>The contact page, with what the support desk needs to know of player and device.</summary>
    public static string GetInquiryUrl(string mycode, string chargeAmount, int level, string createDate) => AddParameter(
        GetURL(ExternalUrlPage.Contact),
        ("mycode", mycode), ("version", Device.Version), ("cpu", Device.Processor), ("memory_size", $"{Device.Memory}"),
        ("os_version", Device.Os), ("etca", chargeAmount), ("level", $"{level}"), ("etcb", createDate), ("hardware", Device.Model));

    /// <summary>Puts the player's codes into their places in an address.</summary>
    public static string FillCodes(string url, string mycode, string encMycode) =>
        url.Replace("[mycode_value]", mycode).Replace("[enc_mycode]", encMycode);

    /// <summary>
    /// Answers a page's request to open an address or a tip. The browser takes web addresses only, whatever a page asks for.
    /// </summary>
    public static void OpenFromPage(PageMessage message, string mycode, string encMycode, CancellationToken gone)
    {
        if (message.Path == "open" && message.Args.TryGetValue("url", out var url))
            Device.OpenUrl(FillCodes(WebUtility.HtmlDecode(url), mycode, encMycode));
        else if (message.Path == "tip" && message.Args.TryGetValue("name", out var name))
            readTip(name, gone);
    }

    /// <summary>Appends query parameters; the address has none yet.</summary>
    public static string AddParameter(string url, params (string key, string value)[] keys)
    {
        var text = new StringBuilder(url);
        for (var i = 0; i < keys.Length; i++)
            text.Append(i == 0 ? '?' : '&').Append(keys[i].key).Append('=').Append(Reserved().Replace(keys[i].value, "_"));
        return text.ToString();
    }

    [GeneratedRegex(@"\s|@|\(|\)|\?|&")]
    private static partial Regex Reserved();
}
