/*
 * Holds one table that pairs each primitive type with its code in the message and the way to write
 * its value. MessageWriter asks Have first, since Code and Write throw for a type that isn't in
 * the table.
 */
namespace Corvel.Nrbf;

/// <summary>The types whose values stand in a message as they are.</summary>
static class Primitives
{
    /// <summary>
    /// The codes are part of the format and must not be renumbered. TimeSpan goes out as its ticks,
    /// and DateTime as a long that includes its kind.
    /// </summary>
    static readonly Dictionary<Type, (byte Code, Action<BinaryWriter, object> Write)> known = new()
    {
        [typeof(bool)] = (1, static (to, value) => to.Write((bool)value)),
        [typeof(byte)] = (2, static (to, value) => to.Write((byte)value)),
        [typeof(char)] = (3, static (to, value) => to.Write((char)value)),
        [typeof(double)] = (6, static (to, value) => to.Write((double)value)),
        [typeof(short)] = (7, static (to, value) => to.Write((short)value)),
        [typeof(int)] = (8, static (to, value) => to.Write((int)value)),
        [typeof(long)] = (9, static (to, value) => to.Write((long)value)),
        [typeof(sbyte)] = (10, static (to, value) => to.Write((sbyte)value)),
        [typeof(float)] = (11, static (to, value) => to.Write((float)value)),
        [typeof(TimeSpan)] = (12, static (to, value) => to.Write(((TimeSpan)value).Ticks)),
        [typeof(DateTime)] = (13, static (to, value) => to.Write(((DateTime)value).ToBinary())),
        [typeof(ushort)] = (14, static (to, value) => to.Write((ushort)value)),
        [typeof(uint)] = (15, static (to, value) => to.Write((uint)value)),
        [typeof(ulong)] = (16, static (to, value) => to.Write((ulong)value)),
    };

    /// <summary>
    /// Only exact types count: an enum isn't primitive here, whatever number lies beneath it, and
    /// neither is a string.
    /// </summary>
    public static bool Have(Type type) => known.ContainsKey(type);

    public static byte Code(Type type) => known[type].Code;

    /// <summary>
    /// Looks up the boxed value's runtime type, so the cast in the table fits.
    /// </summary>
    public static void Write(BinaryWriter to, object value) => known[value.GetType()].Write(to, value);
}
