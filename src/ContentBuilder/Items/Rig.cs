using System.Text.Json;
using System.Text.Json.Serialization;

namespace ContentBuilder.Items;

/// <summary>The avatars' skeleton at rest, in drawing units: which bone each drawn part hangs on, and where that bone turns.</summary>
public sealed record Rig(
    Dictionary<string, Rig.Bone> Bones, Dictionary<string, Rig.Part> Parts, Dictionary<string, Rig.Place>? Nodes = null)
{
    public const string File = "rig.json";

    /// <param name="Pivot">Where it turns: x right, y down.</param>
    /// <param name="Angle">The rest turn of its axes in degrees, counter-clockwise.</param>
    public sealed record Bone(string Parent, float[] Pivot, float Z, float Angle);

    /// <param name="Name">The bone.</param>
    /// <param name="Sub">A name that gives the part another depth on its bone.</param>
    public sealed record Part([property: JsonPropertyName("bone")] string Name, string? Sub = null);

    /// <summary>A node that no drawing hangs on.</summary>
    public sealed record Place(string Parent);

    /// <summary>Whether an avatar has a node of this name.</summary>
    public bool Has(string node) => Bones.ContainsKey(node) || Nodes?.ContainsKey(node) == true;

    public static Rig Load(string file)
    {
        try
        {
            return JsonSerializer.Deserialize<Rig>(System.IO.File.ReadAllBytes(file), JsonSerializerOptions.Web)!;
        }
        catch (JsonException e)
        {
            throw new ContentException(file, (int)(e.LineNumber ?? 0) + 1, e.Message);
        }
    }

    /// <summary>A group's name begins with its part's; "m_B-over" is another part than "m_B".</summary>
    public Part? PartOf(string group) => Parts.Where(part => group.StartsWith(part.Key, StringComparison.Ordinal))
        .OrderByDescending(part => part.Key.Length).Select(part => part.Value).FirstOrDefault();
}
