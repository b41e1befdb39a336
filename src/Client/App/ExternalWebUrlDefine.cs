namespace Varnel.Ostrel;

/// <summary>The configured web pages.</summary>
public sealed class ExternalWebUrlDefine : Thing
{
    [FromTemplate] List<Item> items = [];

    /// <summary>Of two items for one page the later holds.</summary>
    public Dictionary<ExternalUrlPage, string> GetSettings()
    {
        var settings = new Dictionary<ExternalUrlPage, string>();
        foreach (var item in items) settings[item.PageType] = item.Url;
        return settings;
    }

    public sealed class Item
    {
        [FromTemplate] public ExternalUrlPage PageType { get; set; }
        [FromTemplate] public string Url { get; set; } = "";
    }
}
