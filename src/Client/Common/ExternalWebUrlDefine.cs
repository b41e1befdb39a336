namespace Varnel.Ostrel;

/// <summary>The configured web pages.</summary>
public sealed class ExternalWebUrlDefine : Thing
{
    [FromTemplate] List<Item> items = [];

    /// <summary>Takes the server's own pages for all that have no other address.</summary>
    public void SetBase(string address)
    {
        foreach (var page in EnumExtension.ToEnumerable<ExternalUrlPage>(page => page != ExternalUrlPage.Unknown))
            if (!items.Exists(item => item.PageType == page))
                items.Add(new() { PageType = page, Url = $"{address}/{page.ToString().ToLowerInvariant()}.txt" });
    }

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
