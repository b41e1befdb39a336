/*
 * Turns an avatar item's drawing into sprites and into the XML tree that hangs them on the
 * skeleton. AddSprites and Template go through the same groups and build the sprite names alike
 * from the item's id and the group's id, so the two have to stay in step. Template finds each
 * group's bone through the rig, then adds a mesh sprite, a spring bone with its sprite, or a
 * particle source. Positions on the drawing have y down; Seen turns them into the bone's local
 * space with y up, 100 drawing units to one world unit.
 */
using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using ContentBuilder.Drawings;

namespace ContentBuilder.Items;

/// <summary>What avatars wear: each group of the drawing is attached to the bone that it is named after.</summary>
static class AvatarArt
{
    public const float Density = 2;

    const string HeldName = "held";

    /// <summary>How fast glitter leaves the place where it is born, by the word in "data-glitter".</summary>
    static readonly Dictionary<string, float> glitterSpeeds = new() { ["rise"] = 0.36f, ["fall"] = -0.4f };

    /// <summary>The flag's attribute for each word in "data-trans".</summary>
    static readonly Dictionary<string, string> colorSwitches = new()
    {
        ["color"] = "isColorTrans",
        ["body"] = "isBodyAbsorb",
        ["hair"] = "isHairAbsorb",
        ["eye"] = "isEyeAbsorb",
    };

    /// <summary>Each sprite's pivot is the point where its bone turns, or where the group itself hangs.</summary>
    public static void AddSprites(SheetBuilder sheet, Drawing art, Rig rig, string id) => Parallel.ForEach(art.Groups, group =>
    {
        var picture = art.Draw(group, Density).Trim();
        var pivot = Pivot(art, group, rig);
        // The pivot goes from drawing units to pixels from the drawing's corner: x 60 with the
        // corner at 10 gives 100. Groups finish in any order, which doesn't matter because Add
        // locks its list and Write sorts by height and name.
        sheet.Add($"{id}/{group.Attribute("id")!.Value}", picture, picture.PivotAt((pivot - art.Corner) * Density), Density);
    });

    public static XElement Template(Drawing art, Rig rig, string id)
    {
        var root = new XElement("Node", new XAttribute("name", id));
        root.Add(FashionFlag(art));
        if (ColorFlag(art) is { } colorFlag) root.Add(colorFlag);

        var bones = new Dictionary<string, XElement>();
        var springs = new List<string>();
        var meshes = new XElement("Node", new XAttribute("name", "left_down"));
        foreach (var group in art.Groups)
        {
            var name = group.Attribute("id")!.Value;
            var part = Part(art, group, rig);
            var boneName = part.Sub is { } sub ? $"{part.Name}@{sub}@{id}" : $"{part.Name}@{id}";
            // Groups with the same bone and Sub share one node, made by the first of them.
            if (!bones.TryGetValue(boneName, out var bone)) bones.Add(boneName, bone = new("Node", new XAttribute("name", boneName)));

            if (art.Numbers("grip", 2) is [var x, var y])
            {
                // The grip belongs to the whole drawing, so every group passes here, and what
                // follows is added to the held node instead of the bone.
                bone = Held(bone, Seen(new Vector2(x, y) - BonePivot(rig, part), angle: 0));
                boneName = HeldName;
            }

            var angle = rig.Bones[part.Name].Angle;
            if (group.Attribute("data-glitter") is not null)
            {
                bone.Add(Glitter(art, group, $"{id}/{name}", Seen(Pivot(art, group, rig) - BonePivot(rig, part), angle), angle));
                continue;
            }
            if (art.Numbers(group, "data-tip", 2) is { } tip)
            {
                var pivot = Pivot(art, group, rig);
                var toTip = new Vector2(tip[0], tip[1]) - pivot;
                // The drawing's y points down, so it is negated to get a counter-clockwise angle.
                // A tip straight below the pivot gives -90; on a bone at 30 the spring bone then
                // gets the local angle -120.
                var turn = float.RadiansToDegrees(MathF.Atan2(-toTip.Y, toTip.X));
                var place = Seen(pivot - BonePivot(rig, part), angle);
                // The spring bone is named after what follows the first hyphen, or after the whole
                // name if there is none, as IndexOf then gives -1.
                boneName = name[(name.IndexOf('-') + 1)..];
                bone.Add(SpringBone(boneName, place, turn - angle, toTip.Length(), art.Numbers(group, "data-weight", 1)?[0]));
                springs.Add(boneName);
                // The sprite now hangs on the spring bone, so BoneSprite has to cancel the full
                // turn and not just the rig bone's.
                angle = turn;
            }
            var mesh = BoneSprite(id, name, boneName, angle);
            if (Words(art.Data("trans")).Contains("body")) mesh.Add(new XAttribute("recolor", Skin(group)));
            meshes.Add(mesh);
        }
        if (springs.Count > 0) root.Add(new XElement("SpringManager", new XAttribute("springBones", string.Join(", ", springs))));
        root.Add(bones.Values, new XElement("Node", new XAttribute("name", "mesh"), meshes));
        return root;
    }

    static XElement FashionFlag(Drawing art)
    {
        var flags = new XElement("FashionFlag", new XAttribute("flagList", string.Join(", ", Words(art.Data("flags")))));
        // The pattern needs exactly two words; with one or three, both colours are left out.
        if (Words(art.Data("hair")) is [var first, var second])
            flags.Add(new XAttribute("colorHcA", first), new XAttribute("colorHcB", second));
        return flags;
    }

    /// <summary>
    /// The angle is relative to the parent bone. The tip lies on the node's own x axis, so a length
    /// of 50 drawing units gives the position "0.5 0".
    /// </summary>
    static XElement SpringBone(string name, Vector2 place, float angle, float length, float? weight) => new("Node",
        new XAttribute("name", name), new XAttribute("position", Text(place.X, place.Y)), new XAttribute("angles", Text(0, 0, angle)),
        Spring(weight),
        new XElement("Node", new XAttribute("name", "tip"), new XAttribute("position", Text(length / 100, 0))));

    /// <summary>
    /// The opposite angle cancels the bone's rest turn, so the picture appears as drawn. At 0 the
    /// attribute is null, which XElement leaves out.
    /// </summary>
    static XElement BoneSprite(string id, string name, string boneName, float angle) => new("BoneSprite",
        new XAttribute("name", name == "m_F" ? name : $"{name}@{id}"),
        new XAttribute("sprite", $"{id}/{name}"),
        new XAttribute("bone", boneName),
        angle == 0 ? null : new XAttribute("angles", Text(0, 0, -angle)));

    /// <summary>What shows on a dummy, which has no colours to give.</summary>
    static string Skin(XElement group) => string.Join(", ", KeyColors.In(group)
        .Select(key => KeyColors.Sample($"#{key.R:X2}{key.G:X2}{key.B:X2}", type: 0, hair: ["#CCCCCC", "#BBBBBB"])));

    /// <summary>Which of the wearer's colours the item takes, and the sets that a face part offers in place of the palette.</summary>
    static XElement? ColorFlag(Drawing art)
    {
        if (Words(art.Data("trans")) is not { Length: > 0 } taken) return null;

        // With "body hair" the element gets isBodyAbsorb and isHairAbsorb. The query runs only
        // while the element is built, so an unknown word throws there.
        var switches = taken.Select(word => colorSwitches.GetValueOrDefault(word)
            ?? throw new ContentException(art.File, 1, $"data-trans knows no '{word}'"));
        return new("ColorTransFlag",
            switches.Select(name => new XAttribute(name, "true")),
            art.ColorSets.Select(set => new XElement("colorSpecify", new XAttribute("colors", string.Join(", ", set)))));
    }

    /// <summary>A node that stands in for the bone, but keeps upright around the hand.</summary>
    static XElement Held(XElement bone, Vector2 hand)
    {
        // Only the first group on a bone builds the grip and later ones reuse it, so nothing else
        // may be added to the bone earlier. The inner node undoes the hand's offset: 0.2 and -0.2
        // cancel out at rest, and places measured from the bone's pivot still hold.
        if (bone.IsEmpty)
            bone.Add(new XElement("Grip", new XAttribute("name", "grip"), new XAttribute("position", Text(hand.X, hand.Y)),
                new XElement("Node", new XAttribute("name", HeldName), new XAttribute("position", Text(-hand.X, -hand.Y)))));
        return bone.Element("Grip")!.Element("Node")!;
    }

    /// <summary>What has a weight follows gravity rather than its bone: it hangs plumb, or floats if the weight is below 0.</summary>
    static XElement Spring(float? weight) => weight is null
        ? new("SpringBone")
        : new("SpringBone", new XAttribute("stiffnessForce", 0.002), new XAttribute("dragForce", 0.2),
            new XAttribute("springForce", Text(0, -0.02f * weight.Value, 0)));

    /// <summary>The group's picture isn't worn: copies of it drift away from an area around its pivot.</summary>
    public static XElement Glitter(Drawing art, XElement group, string sprite, Vector2 place, float boneAngle)
    {
        var way = group.Attribute("data-glitter")!.Value;
        if (!glitterSpeeds.TryGetValue(way, out var speed)) throw art.Fault(group, $"data-glitter knows no '{way}'");

        var area = art.Numbers(group, "data-area", 2) ?? throw art.Fault(group, "glitter needs a data-area");
        return new("Particles",
            new XAttribute("name", "glitter"), new XAttribute("sprite", sprite),
            new XAttribute("position", Text(place.X, place.Y)), new XAttribute("angles", Text(0, 0, -boneAngle)),
            new XAttribute("area", Text(area[0] / 100, area[1] / 100)), new XAttribute("speed", Text(speed)),
            new XAttribute("rate", 3), new XAttribute("life", 2.2), new XAttribute("size", 0.18), new XAttribute("spin", 50));
    }

    static Rig.Part Part(Drawing art, XElement group, Rig rig) => rig.PartOf(group.Attribute("id")!.Value)
        ?? throw art.Fault(group, $"'{group.Attribute("id")!.Value}' begins with no part of the avatar");

    /// <summary>
    /// A data-pivot wins over the bone's pivot, and the rig is then not asked, so an unknown part
    /// name goes unnoticed here.
    /// </summary>
    static Vector2 Pivot(Drawing art, XElement group, Rig rig) =>
        art.Numbers(group, "data-pivot", 2) is [var x, var y] ? new(x, y) : BonePivot(rig, Part(art, group, rig));

    static Vector2 BonePivot(Rig rig, Rig.Part part) => new(rig.Bones[part.Name].Pivot[0], rig.Bones[part.Name].Pivot[1]);

    /// <summary>An offset on the drawing in the local space of a bone at this angle, in world units.</summary>
    static Vector2 Seen(Vector2 way, float angle) =>
        Vector2.Transform(new Vector2(way.X, -way.Y) / 100, Matrix3x2.CreateRotation(-float.DegreesToRadians(angle)));

    static string[] Words(string? text) => text?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];

    internal static string Text(params ReadOnlySpan<float> numbers)
    {
        // Adding 0 turns a negative zero into a plain one, so -0.00001 is written as "0" and not
        // "-0". The invariant culture keeps the decimal separator a dot on every machine.
        var words = new string[numbers.Length];
        for (var i = 0; i < words.Length; i++)
            words[i] = (MathF.Round(numbers[i], 4) + 0f).ToString("0.####", CultureInfo.InvariantCulture);
        return string.Join(' ', words);
    }
}
