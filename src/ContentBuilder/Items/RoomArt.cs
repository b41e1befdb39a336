using System.Numerics;
using System.Xml.Linq;
using ContentBuilder.Drawings;

namespace ContentBuilder.Items;

/// <summary>What stands in the room: each group of the drawing is a picture, the drawing's 0 is the piece's place.</summary>
static class RoomArt
{
    const int Bed = 401, Bath = 402, Toilet = 403, Tree = 404, Pot = 405, Ground = 407, Fence = 408, SkyDecoTop = 409, Sky = 411,
        DecoLeft = 412, SelfMotion = 416;

    /// <summary>How pieces of each type move.</summary>
    static readonly Dictionary<int, string> motions = new()
    {
        [Bed] = "bed",
        [Bath] = "bath",
        [Toilet] = "toilet",
        [Tree] = "tree",
        [DecoLeft] = "player",
        [SelfMotion] = "pet",
    };

    /// <summary>The parts of a pet that its animations move, and its shadow.</summary>
    static readonly string[] petParts = ["shadow", "body", "head", "shell", "spines"];

    static readonly string[] partMotions = ["rise", "sway", "swing", "wag", "flicker", "float", "twinkle"];

    /// <summary>Skies are never shown enlarged; what is as wide as the room takes less memory.</summary>
    static float Density(Drawing art, XElement part) => art.Numbers(part, "data-density", 1)?[0] ?? Type(art) switch
    {
        >= SkyDecoTop and <= Sky => 1,
        Pot or Ground or Fence => 1.5f,
        _ => 2,
    };

    public static void AddSprites(SheetBuilder sheet, Drawing art, string id) => Parallel.ForEach(Parts(art), part =>
    {
        var density = Density(art, part);
        var picture = art.Draw(part, density).Trim();
        sheet.Add($"{id}/{part.Attribute("id")!.Value}", picture, picture.PivotAt((Pivot(art, part) - art.Corner) * density), density);
    });

    /// <param name="hasFruit">A tree's fruit is a sprite named "fruit".</param>
    /// <param name="hasTimeline">The avatars can play with it, as the asset "timeline" describes.</param>
    public static XElement Template(Drawing art, string id, bool hasFruit, bool hasTimeline)
    {
        var root = new XElement("Node", new XAttribute("name", id));
        var piece = hasTimeline ? AddTimeline(root, art, id) : root;
        if (!hasTimeline && motions.TryGetValue(Type(art), out var motion)) root.Add(Animator(motion));
        if (art.Numbers("gait", 2) is [var speed, var walks])
            root.Add(new XElement("PotSelfMotionParameter", new XAttribute("speedRatio", speed), new XAttribute("walkProbability", walks)));

        var carriers = new Dictionary<string, (XElement Picture, Vector3 Place)>();
        foreach (var (index, part) in Parts(art).Index())
        {
            var name = part.Attribute("id")!.Value;
            if (Type(art) == SelfMotion && part.Attribute("data-on") is null && !petParts.Contains(name))
                throw art.Fault(part, $"'{name}' would stay behind when the pet hops; let it ride on the body with data-on");

            var pivot = Pivot(art, part) / 100;
            var place = new Vector3(pivot.X, -pivot.Y, Depth(Type(art), name) - 0.01f * index);
            var picture = part.Attribute("data-glitter") is not null
                ? AvatarArt.Glitter(art, part, $"{id}/{name}", Vector2.Zero, boneAngle: 0)
                : new XElement("WorldSprite",
                    new XAttribute("sprite", $"{id}/{name}"), part.Attribute("data-order") is { } order ? OwnOrder(order.Value) : null);
            Attach(part, Moving(art, part, picture), place);
            carriers[name] = (picture, place);
        }
        var fruit = hasFruit ? art.Marks.Where(IsFruit).ToList() : [];
        foreach (var mark in art.Marks.Except(fruit)) Attach(mark, Mark(art, mark), Middle(art, mark));
        if (fruit.Count > 0) root.Add(Fruit(art, fruit, id));
        return root;

        // What rides on an earlier part moves with it, and keeps its own depth.
        void Attach(XElement source, XElement node, Vector3 place)
        {
            var carrier = (Picture: piece, Place: Vector3.Zero);
            if (source.Attribute("data-on") is { } on && !carriers.TryGetValue(on.Value, out carrier))
                throw art.Fault(source, $"no part '{on.Value}' lies before this one");

            place -= carrier.Place;
            node.SetAttributeValue("name", source.Attribute("id")!.Value);
            node.SetAttributeValue("position", AvatarArt.Text(place.X, place.Y, place.Z));
            carrier.Picture.Add(node);
        }
    }

    /// <summary>Gives the node that holds the parts, which the tracks named "Piece" move.</summary>
    static XElement AddTimeline(XElement root, Drawing art, string id)
    {
        var piece = new XElement("Node", new XAttribute("name", "piece"), new XElement("Animator"));
        root.Add(
            new XElement("Timeline", new XAttribute("asset", $"{id}/timeline"),
                new XElement("bind", new XAttribute("track", "Piece"), new XAttribute("to", "piece"))),
            new XElement("TimelineService", new XAttribute("bindTargets", "Avorin1, Avorin2"),
                art.Numbers("pose", 2) is [var start, var end]
                    ? new XElement("validSecRange", new XAttribute("start", start), new XAttribute("end", end)) : null),
            new XElement("TimelineServiceParameter", new XAttribute("randomPosition", true)),
            new XElement("AudioSource", new XAttribute("output", "Master/CharacterSe")),
            piece);
        return piece;
    }

    /// <summary>The first three grow, the others fall. All are inactive until the tree bears them.</summary>
    static XElement Fruit(Drawing art, IEnumerable<XElement> marks, string id) =>
        new("Node", new XAttribute("name", "fruit1"), new XAttribute("position", "0 0 -1.2"), marks.Select((mark, i) =>
        {
            var fruit = Mark(art, mark);
            var place = Middle(art, mark);
            fruit.SetAttributeValue("position", AvatarArt.Text(place.X, place.Y));
            fruit.Add(new XAttribute("active", "false"), Animator(i < 3 ? "fruit" : "fruit_fall"),
                new XElement("WorldSprite", new XAttribute("name", "fruit"), new XAttribute("sprite", $"{id}/fruit"),
                    new XAttribute("scale", "0.9")));
            return fruit;
        }));

    /// <summary>A part that moves by itself gets a node around it, which the piece's own animation can still move.</summary>
    static XElement Moving(Drawing art, XElement part, XElement picture)
    {
        var motion = part.Attribute("data-motion")?.Value ?? (part.Attribute("id")!.Value == "particle" ? "rise" : "none");
        if (motion == "none") return picture;
        if (!partMotions.Contains(motion)) throw art.Fault(part, $"there is no motion '{motion}'");

        picture.SetAttributeValue("name", "part");
        return new XElement("Node", Animator("parts/" + motion), picture);
    }

    /// <summary>Takes a part out of its piece's drawing order, as the far rim of a pot.</summary>
    static XElement OwnOrder(string order) =>
        new("OrderExtension", new XAttribute("orderType", "OrderImmediate"), new XAttribute("immediateValue", order));

    static bool IsFruit(XElement mark) => mark.Attribute("id")?.Value.StartsWith("fruit", StringComparison.Ordinal) == true;

    static XElement Animator(string motion) => new("Animator", new XAttribute("controller", "builtin:room/" + motion));

    /// <summary>Circles are places, mirrored where an avatar is to face right; rectangles named "hit" can be tapped.</summary>
    static XElement Mark(Drawing art, XElement mark) => new("Node",
        new XAttribute("name", mark.Attribute("id")?.Value ?? throw art.Fault(mark, "a mark needs an id")),
        mark.Attribute("data-facing")?.Value == "right" ? new XAttribute("scale", "-1 1 1") : null,
        mark.Name.LocalName == "circle" ? null
            : new XElement("RectHolder", new XAttribute("size", AvatarArt.Text(Length(art, mark, "width"), Length(art, mark, "height")))));

    static Vector3 Middle(Drawing art, XElement mark) => mark.Name.LocalName == "circle"
        ? new(Length(art, mark, "cx"), -Length(art, mark, "cy"), 0)
        : new(Length(art, mark, "x") + Length(art, mark, "width") / 2, -Length(art, mark, "y") - Length(art, mark, "height") / 2, 0);

    static float Length(Drawing art, XElement mark, string attribute) => (art.Numbers(mark, attribute, 1)?[0] ?? 0) / 100;

    /// <summary>A tree's crown, trunk and leaves move apart.</summary>
    static IEnumerable<XElement> Parts(Drawing art) => Type(art) != Tree ? art.Groups
        : art.Groups.SelectMany(
            group => group.Attribute("id")!.Value == "tree" ? group.Elements().Where(part => part.Attribute("id") is not null) : [group]);

    /// <summary>Avatars inside a piece stand between its back and its front.</summary>
    static float Depth(int type, string part) => (type, part.Contains("back")) switch
    {
        (Pot, true) => -0.1f,
        (_, true) => 1,
        (Bath, false) => -3,
        _ => -1,
    };

    static Vector2 Pivot(Drawing art, XElement part) => art.Numbers(part, "data-pivot", 2) is [var x, var y] ? new(x, y) : Vector2.Zero;

    static int Type(Drawing art) => (int)(art.Numbers("type", 1)?[0] ?? 0);
}
