/*
 * Looks up the named looks of a booth and builds the AvatarDetail of its Info from them and the
 * layout.
 */
namespace ContentBuilder.Master.Kinds;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;

/// <summary>The photo booths. Their "layout" places the looks, one record each.</summary>
sealed class BoothKind() : ContentKind<BoothEntry>("booths/*/booth.json", "layout")
{
    protected override void Complete(MessageFile<BoothEntry> file, Sources sources)
    {
        var booth = file.Message;
        // Empty looks are the user's own avatar and are not looked up. The layout is required even
        // when the booth lists no looks.
        foreach (var look in booth.Looks.Where(look => look != "")) sources.Named<Coordinate>(look, file);
        (booth.Info ?? throw file.Fault("info", $"{file.Name} has no pictures")).AvatarDetail = new()
        {
            UseUserAvatar = { booth.Looks.Select(look => look == "") },
            LayoutJson = file.Other("layout") ?? throw file.Fault("looks", "looks need a layout"),
        };
    }
}
