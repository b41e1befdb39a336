/*
 * Checks the name lists and manners for neighbours, using CharacterKind's own limits for names,
 * welcomes and voices.
 */
using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>The lists from which the server mixes further neighbours.</summary>
sealed class TownsfolkKind() : ContentKind<Townsfolk>("world/townsfolk.json")
{
    protected override IEnumerable<ContentException> Faults(MessageFile<Townsfolk> file, Sources sources)
    {
        var lists = file.Message;
        // Lengths are tested on finished nicknames: the form "{0}" stands for the bare name, so
        // "Tim" with the form "Old {0}" yields "Tim" and "Old Tim".
        var nicknames = lists.NicknameForms.Prepend("{0}").SelectMany(_ => lists.Nicknames, (form, name) => form.Replace("{0}", name));
        var pairs = lists.AvatarNames;
        // A pair is split at each single space, so a doubled space makes three parts and a fault.
        return
        [
            .. pairs.Where(pair => pair.Split(' ').Length != 2).Select(pair => file.Fault(pair, $"'{pair}' is no pair of names")),
            .. CharacterKind.TooLong([.. nicknames, .. pairs.SelectMany(pair => pair.Split(' '))], CharacterKind.LongestName, file),
            .. CharacterKind.TooLong(lists.Manners.SelectMany(manner => manner.Welcomes), CharacterKind.LongestWelcome, file),
            .. lists.Manners.SelectMany(manner => CharacterKind.Faults(manner.Voice, file)),
        ];
    }
}
