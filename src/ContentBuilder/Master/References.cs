using ContentBuilder.Manifests;
using Google.Protobuf;
using Varnel.Ostrel.Proto;

namespace ContentBuilder.Master;

/// <summary>The pictures, pages and items that any entry names must be there.</summary>
static class References
{
    static readonly string[] itemFields = ["item_id", "item_ids", "item_id_list"];

    static readonly string[] pageFields =
    [
        "how_to_play_url", "how_to_url", "url_how_to", "notice_url", "invite_url", "locked_page_url", "pv_url", "web_url", "pages",
        "expired_page",
    ];

    /// <summary>Names each picture by its path from the content's root; a file may also name one that lies beside it.</summary>
    public static List<ContentException> Resolve<T>(MessageFile<T> file, Sources sources) where T : IMessage<T>, new()
    {
        var faults = new List<ContentException>();
        var beside = Path.GetRelativePath(sources.Folder, file.Folder).Replace('\\', '/');
        file.Message.ReplaceTexts((field, text) =>
        {
            var isPage = MessageTexts.IsPage(text);
            if (isPage || pageFields.Contains(field))
            {
                if (!isPage || !sources.Has(text) || !Pages.IsText(text)) faults.Add(file.Fault(text, $"{field}: there is no page '{text}'"));
                return text;
            }

            if (MessageTexts.IsPicture(text) && sources.Has($"{beside}/{text}")) return $"{beside}/{text}";

            var isMissing = MessageTexts.IsPicture(text)
                ? !sources.Has(text)
                : itemFields.Any(field.EndsWith) && sources.Items.Find(text) is null;
            if (isMissing) faults.Add(file.Fault(text, $"{field}: there is no '{text}'"));
            return text;
        });
        return faults;
    }
}
