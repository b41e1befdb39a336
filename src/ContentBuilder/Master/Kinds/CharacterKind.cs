/*
 * Checks the neighbours and everything they refer to: room, themes and looks. Complete takes the
 * name from the file. Faults throws at the first structural error, since the later steps build on
 * a sound entry, and then gathers the errors in texts and voice into one list. The length check is
 * shared with the note board's voices.
 */
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>The neighbours who have a name and a voice of their own. Their texts keep to what a player could have entered.</summary>
sealed class CharacterKind() : ContentKind<Character>("world/neighbours/*.json")
{
    public const int LongestName = 12, LongestWelcome = 20, LongestText = 100;

    /// <summary>
    /// Empty texts are refused as well as long ones. Length counts UTF-16 units, so a character
    /// outside the basic plane, such as most emoji, counts as 2.
    /// </summary>
    public static IEnumerable<ContentException> TooLong(IEnumerable<string> texts, int longest, IFaultPlace file) =>
        texts.Where(text => text.Length == 0 || text.Length > longest)
            .Select(text => file.Fault(text, $"'{text}' must have 1 to {longest} characters"));

    /// <summary>
    /// A null voice fails the pattern too, and gets the same fault as one with an empty list.
    /// </summary>
    public static IEnumerable<ContentException> Faults(Voice? voice, IFaultPlace file) =>
        voice is { Greetings.Count: > 0, Thanks.Count: > 0, Praise.Count: > 0, Gifts.Count: > 0, Apologies.Count: > 0 }
            ? []
            : [file.Fault("voice", "a voice has greetings, thanks, praise, gifts and apologies")];

    /// <summary>
    /// A name written in the JSON is overwritten, so the file's name is the only one that counts.
    /// </summary>
    protected override void Complete(MessageFile<Character> file, Sources sources) => file.Message.Name = file.Name;

    protected override IEnumerable<ContentException> Faults(MessageFile<Character> file, Sources sources)
    {
        var who = file.Message;
        if (who.Avatars.Count != 2) throw file.Fault("avatars", "a neighbour has two avatars");
        if (who.Taste.Count == 0) throw file.Fault("taste", "a neighbour likes at least one theme");
        if (who.Hour is < 0 or > 23) throw file.Fault("hour", "a day has no such hour");
        if (who.Level < 1) throw file.Fault("level", "levels begin at 1");

        sources.Named<PotEquipItemInfo>(who.Room, file);
        foreach (var theme in who.Taste) sources.Named<ItemTheme>(theme, file);
        foreach (var avatar in who.Avatars) sources.Named<Coordinate>(avatar.Look, file);
        if (who.Wardrobes.Any(one => one.Clothes.Count != 2)) throw file.Fault("wardrobes", "a wardrobe has clothes for both avatars");
        // An empty entry in a wardrobe is allowed and names no look, but it still counts towards
        // the two that each wardrobe must have.
        foreach (var look in who.Wardrobes.SelectMany(one => one.Clothes).Where(look => look != "")) sources.Named<Coordinate>(look, file);
        return
        [
            .. TooLong([who.Nickname, .. who.Avatars.Select(avatar => avatar.Name)], LongestName, file),
            .. TooLong([who.Welcome], LongestWelcome, file),
            .. TooLong([who.Introduction, .. who.Avatars.Select(avatar => avatar.Introduction)], LongestText, file),
            .. Faults(who.Voice, file),
        ];
    }
}
