/*
 * Checks that an outfit is complete and that its items and colours exist. Two tables drive the
 * work: slots tells how to read each fixed part and which type it must have, palettes which colour
 * numbers are allowed. Faults walks through both and checks the free lists of extras in between. A
 * new slot or palette is added as a row.
 */
using Varnel.Ostrel.Proto;

namespace ContentBuilder.Master.Kinds;

/// <summary>Outfits are whole: face, hair, clothes and shoes, each an item of its kind, in colours that exist.</summary>
sealed class LookKind() : ContentKind<Coordinate>("looks/*.json")
{
    static readonly (string Field, ItemType Type, Func<Wearing, WearingItem?> Item)[] slots =
    [
        ("shape", ItemType.Face, worn => worn.Shape),
        ("eye", ItemType.Eye, worn => worn.Eye),
        ("eyebrow", ItemType.EyeBrow, worn => worn.Eyebrow),
        ("nose", ItemType.Nose, worn => worn.Nose),
        ("mouth", ItemType.Mouth, worn => worn.Mouth),
        ("cheek", ItemType.Cheek, worn => worn.Cheek),
        ("frontHair", ItemType.FrontHair, worn => worn.FrontHair),
        ("backHair", ItemType.BackHair, worn => worn.BackHair),
        ("shoes", ItemType.Shoes, worn => worn.Shoes),
        ("tops", ItemType.Tops, worn => worn.Tops),
        ("bottoms", ItemType.Bottoms, worn => worn.Bottoms),
        ("onepiece", ItemType.Onepiece, worn => worn.Onepiece),
    ];

    /// <summary>
    /// The second argument of Range is a count, not an end: Range(24, 11) gives 24 to 34, and
    /// Range(0, 23) gives 0 to 22.
    /// </summary>
    static readonly (string Field, HashSet<int> Keys, Func<ColorInfo, int> Index)[] palettes =
    [
        ("bodyIndex", [0, 1, 3, 4, 6, 7, 12, 13, 15, 16, 19, 22, .. Enumerable.Range(24, 11)], color => color.BodyIndex),
        ("eyeIndex", [.. Enumerable.Range(0, 23)], color => color.EyeIndex),
        ("eyeBrowIndex", [.. Enumerable.Range(0, 22)], color => color.EyeBrowIndex),
        ("mouthIndex", [.. Enumerable.Range(0, 20)], color => color.MouthIndex),
        ("cheekIndex", [.. Enumerable.Range(0, 11)], color => color.CheekIndex),
    ];

    protected override IEnumerable<ContentException> Faults(MessageFile<Coordinate> file, Sources sources)
    {
        var items = sources.Items;
        var outfit = file.Message;
        var worn = outfit.Wearing ?? new();
        // A onepiece with an id takes the place of tops and bottoms.
        var isDress = worn.Onepiece is { Id: not "" };
        foreach (var (field, type, item) in slots)
        {
            if (item(worn) is { Id: var id } && id != "")
            {
                if (items.TypeOf(id) != type) yield return file.Fault(id, $"{field}: {id} is no such item");
            }
            else if (field is "tops" or "bottoms" ? !isDress : field != "onepiece")
            {
                yield return file.Fault(field, $"the outfit has no {field}");
            }
        }
        if (items.TypeOf(outfit.PerfumeId) != ItemType.Perfume) yield return file.Fault("perfumeId", $"'{outfit.PerfumeId}' is no perfume");

        // For these lists any known item will do; its type is not compared with the list it is in.
        var others = worn.Inners.Concat(worn.Outers).Concat(worn.Accessories).Concat(worn.Skins).Concat(worn.HairAccessories);
        foreach (var item in others.Where(item => items.TypeOf(item.Id) == ItemType.None))
            yield return file.Fault(item.Id, $"there is no item {item.Id}");
        // A missing Color is read as all zeros, and 0 is in every palette. So the line below is
        // reached only when there is a Color.
        foreach (var (field, keys, index) in palettes.Where(palette => !palette.Keys.Contains(palette.Index(outfit.Color ?? new()))))
            yield return file.Fault(field, $"{field}: there is no colour {index(outfit.Color)}");
    }
}
