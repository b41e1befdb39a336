using System.Globalization;
using System.Xml.Linq;
using ContentBuilder.Drawings;

namespace ContentBuilder.Items;

/// <summary>
/// Clothes as they lie on a table: the sleeves come out from behind the body, and two hidden groups show what a wearer would cover, such as
/// a jacket's back or the other half of a strap.
/// </summary>
static class FlatLay
{
    /// <summary>By how many degrees the sleeves are turned outwards.</summary>
    const float Spread = 18;

    const int Sleeves = 1;

    public static Drawing Of(Drawing worn, Lazy<Rig> rig) => worn.Rearranged(groups =>
    {
        // What has no upper arm isn't a sleeve, but held in the hand.
        var hasSleeves = groups.Any(group => Name(group).StartsWith("m_ALT", StringComparison.Ordinal));
        foreach (var laid in groups.Where(group => Name(group) is "laid-under" or "laid-over")) laid.Attribute("display")?.Remove();
        return groups.OrderBy(group => Layer(Name(group)))
            .Select(group => hasSleeves && Layer(Name(group)) == Sleeves ? Turn(group, rig.Value) : group);
    });

    static string Name(XElement group) => (string?)group.Attribute("id") ?? "";

    /// <summary>From back to front; within a layer things lie as they are worn.</summary>
    static int Layer(string name) => name switch
    {
        "laid-over" => 4,
        "laid-under" => 2,
        _ when name.StartsWith("m_BCL", StringComparison.Ordinal) || name.StartsWith("m_EXT", StringComparison.Ordinal) => 0,
        _ when name.StartsWith("m_AR", StringComparison.Ordinal) || name.StartsWith("m_AL", StringComparison.Ordinal) => Sleeves,
        _ => 3,
    };

    static XElement Turn(XElement sleeve, Rig rig)
    {
        var isNear = Name(sleeve).StartsWith("m_AL", StringComparison.Ordinal);
        var shoulder = rig.Bones[isNear ? "b_ALT" : "b_ART"].Pivot;
        var turn = string.Create(CultureInfo.InvariantCulture, $"rotate({(isNear ? -Spread : Spread)} {shoulder[0]} {shoulder[1]})");
        return new(sleeve.Name.Namespace + "g", new XAttribute("transform", turn), sleeve);
    }
}
