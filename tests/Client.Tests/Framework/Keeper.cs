/*
 * Serves the serializer tests as a record of many field kinds, with an auto-property, a possible
 * self-reference and a draft that is left out when stored.
 */
namespace Client.Tests.Framework;

/// <summary>A record as features store it.</summary>
[Serializable]
public sealed class Keeper : KeeperBase
{
    public string name = "";
    public List<string> ids = [];
    public List<DayOfWeek> days = [];
    public List<Pair> pairs = [];
    public int[]? counts;
    public Pair lead;
    public Keeper? friend;
    public DateTime Since { get; set; }

    [NonSerialized] public string draft = "";

    [Serializable]
    public readonly record struct Pair(string Id, Shade Shade);

    public enum Shade : byte { Light, Dark }
}
