/*
 * Turns the words of a script line into outfits and clips and has an AvatarSheet picture every
 * outfit in every clip. An outfit starts from a named look or from random items, and further items
 * go on through PutOn, which keeps clothes that exclude each other apart. The random choices come
 * from Dice.
 */
namespace Desktop;

using System.Globalization;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Shows any outfit in any clip: "avatars FILE.png OUTFIT... [in CLIP...] [right] [big]".</summary>
static class AvatarWords
{
    static readonly ItemType[] faceParts = [ItemType.Eye, ItemType.EyeBrow, ItemType.Nose, ItemType.Mouth, ItemType.Cheek];

    [Word("avatars")]
    static void Avatars(Drive drive, string rest)
    {
        var words = rest.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToList();
        // The flags are taken out first, so they may stand anywhere and are never mistaken for a
        // file, an outfit or a clip.
        var facesRight = words.Remove("right");
        using var sheet = new AvatarSheet(drive, columns: words.Remove("big") ? 4 : 8, ground: new Rgba(0xE3, 0xEE, 0xDC));
        if (words is not [var file, not "in", ..])
            throw new InvalidOperationException("It takes FILE.png OUTFIT... [in CLIP...] [right] [big]");

        var clips = words.SkipWhile(word => word != "in").Skip(1).DefaultIfEmpty("idle@0").ToArray();
        // Repeating comes before dressing, so "random*3" draws three different outfits, while each
        // outfit stays the same through all its clips.
        foreach (var outfit in words.Skip(1).TakeWhile(word => word != "in").SelectMany(Repeated).Select(word => Outfit(drive, word)))
            foreach (var clip in clips)
                if (clip == "any") sheet.Add(outfit, AnyMoment(drive, outfit), facesRight: Dice.Value < 0.5);
                else sheet.Add(outfit, clip, facesRight);
        sheet.Save(file);
    }

    /// <summary>"random*3" stands for three of them.</summary>
    static IEnumerable<string> Repeated(string word) =>
        word.Split('*') is [var one, var count] ? Enumerable.Repeat(one, int.Parse(count, CultureInfo.InvariantCulture)) : [word];

    /// <summary>A look's name or "random", then the ids of further items, each after a "+".</summary>
    internal static Coordinate Outfit(Drive drive, string word)
    {
        var names = word.Split('+');
        var outfit = names[0] == "random" ? RandomOutfit(drive) : drive.World.Content.Look(names[0]);
        foreach (var id in names.Skip(1))
            PutOn(drive, outfit, drive.Provider.Master.Item.GetOrDefault(id) ?? throw new InvalidOperationException($"There is no item '{id}'"));
        return outfit;
    }

    static Coordinate RandomOutfit(Drive drive)
    {
        var outfit = new Coordinate().Complete();
        var items = drive.Provider.Master.Item.Settings.ToLookup(item => item.Type);
        // This query draws anew whenever it is enumerated; it is enumerated once, when the list of
        // types is built below.
        var layers = items.Select(kind => kind.Key).Where(type => type.IsLayering() && Dice.Value < 0.3);
        ItemType[] clothes = Dice.Value < 0.3 ? [ItemType.Onepiece] : [ItemType.Tops, ItemType.Bottoms];
        ItemType[] types = [ItemType.Face, .. faceParts, ItemType.Hair, .. clothes, ItemType.Shoes, ItemType.Perfume, .. layers];
        // Types without items are left out, because Any can't choose from an empty array.
        foreach (var type in types.Where(items.Contains)) PutOn(drive, outfit, Any([.. items[type]]));

        for (var kind = AvorinDef.ColorType.BODY; kind < AvorinDef.ColorType.MAX; kind++)
            outfit.Color.SetColorIndex(kind, Any([.. AvorinDef.GetColorList(kind)!.Keys]));
        foreach (var part in faceParts) outfit.FaceAdjust.SetItemValue(part, Dice.Next(-1f, 1f), Dice.Next(-1f, 1f), Dice.Next(-1f, 1f));
        outfit.BodyAdjust.Scale = Dice.Next(-1f, 1f);
        return outfit;
    }

    static void PutOn(Drive drive, Coordinate outfit, ClientItemMst item)
    {
        var worn = outfit.Wearing;
        // A one-piece takes the place of top and bottom, and either of these takes the place of a
        // one-piece, so the old ids are cleared before the new one is set.
        if (item.Type == ItemType.Onepiece) worn.Tops.Id = worn.Bottoms.Id = "";
        if (item.Type is ItemType.Tops or ItemType.Bottoms) worn.Onepiece.Id = "";

        // Perfume is kept outside of what is worn. An item that is a set isn't worn itself; its
        // parts are, each under its own type.
        if (item.Type == ItemType.Perfume) outfit.PerfumeId = item.Id;
        else if (item.SetItemIds.Count == 0) worn.PutOn(item.Type, item.Id);
        foreach (var part in item.SetItemIds) worn.PutOn(drive.Provider.Master.Item.GetItemType(part), part);
    }

    /// <summary>
    /// The perfume decides which animations have a path, so only those are drawn from. The result
    /// has the form that AvatarSheet.Add splits at the "@", and its invariant culture matches the
    /// parsing there: a decimal comma would turn 0,35 into 35.
    /// </summary>
    static string AnyMoment(Drive drive, Coordinate outfit)
    {
        var personalities = drive.Provider.Master.Personality;
        var types = Enum.GetValues<AnimationType>().Where(type => personalities.GetAnimationPath(outfit.PerfumeId, type) != "");
        return string.Create(CultureInfo.InvariantCulture, $"{Any([.. types])}@{Dice.Next(0.2f, 0.8f)}");
    }

    static T Any<T>(T[] choices) => choices[Dice.Next(0, choices.Length)];
}
