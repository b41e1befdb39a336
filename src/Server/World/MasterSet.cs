namespace Varnel.Ostrel.Server.World;

using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;

/// <summary>All tables that clients keep, as they are on one day: the built ones and those that the server makes.</summary>
public sealed class MasterSet
{
    public MasterSet(Content content, Rules rules, long now)
    {
        var made = Hooks.Of<IMasterSource>().Select(source => source.Make(rules, new Calendar(content, now)));
        Day = Time.DayOf(now);
        Tables = [.. content.Tables, .. made.Select(table => new MasterTable(table.GetType().Name, table.ToByteString()))];
        var all = string.Concat(Tables.Select(table => table.Checksum));
        Checksum = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(all))[..16]);
    }

    public DateOnly Day { get; }
    public IReadOnlyList<MasterTable> Tables { get; }

    /// <summary>One hash over all tables.</summary>
    public string Checksum { get; }
}
