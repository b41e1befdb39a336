/*
 * Completes and checks announcement entries. Complete refuses an entry without a detail and, where
 * looks are listed, turns them and the layout into the detail's AvatarDetail. Faults reads
 * entry.Detail without a null check, so it depends on Complete having gone before.
 */
using Varnel.Ostrel.Proto.Content;
using Coordinate = Varnel.Ostrel.Proto.Coordinate;
using ViewType = Varnel.Ostrel.Proto.AnnouncementViewType;

namespace ContentBuilder.Master.Kinds;

/// <summary>The announcements. Their "layout" places the looks in the picture, one record each.</summary>
sealed class AnnouncementKind() : ContentKind<AnnouncementEntry>("announcements/*/announcement.json", "layout")
{
    protected override void Complete(MessageFile<AnnouncementEntry> file, Sources sources)
    {
        var entry = file.Message;
        if (entry.Detail is null) throw file.Fault("detail", $"{file.Name} has no detail");
        if (entry.Looks.Count == 0) return;

        // An empty look stands for the user's own avatar and has no name to look up. Looks of ""
        // and "a" give UseUserAvatar true, false, in the same order.
        foreach (var look in entry.Looks.Where(look => look != "")) sources.Named<Coordinate>(look, file);
        entry.Detail.AvatarDetail = new()
        {
            UseUserAvatar = { entry.Looks.Select(look => look == "") },
            LayoutJson = file.Other("layout") ?? throw file.Fault("looks", "looks need a layout"),
        };
    }

    protected override IEnumerable<ContentException> Faults(MessageFile<AnnouncementEntry> file, Sources sources)
    {
        var entry = file.Message;
        // When two entries share a number, the first that Read returns passes and the later one is
        // reported.
        if (entry.Number < 1 || Read(sources).First(other => other.Message.Number == entry.Number) != file)
            yield return file.Fault("number", $"{file.Name} needs a number of its own");

        var shown = entry.Detail.ViewType switch
        {
            ViewType.Text => entry.Detail.Text,
            ViewType.Image or ViewType.SaleIrregular => entry.Detail.ImageUrl,
            _ => entry.Detail.WebUrl,
        };
        if (shown == "") yield return file.Fault("detail", $"{file.Name} lacks the text, picture or page of its view type");
    }
}
