/*
 * Decodes a message into records and builds the object graph from them, led by the type the caller
 * expects and the field types below it. Make picks a builder by the kind of record; the builders
 * for arrays, lists and objects come back to it through MakeValue for what they hold. One reader
 * serves one message, since the objects made so far are kept by record id.
 */
namespace Corvel.Nrbf;

using System.Formats.Nrbf;
using System.Runtime.CompilerServices;
using System.Runtime.Serialization;

/// <summary>Makes an object of a known type from an MS-NRBF message. Members that the message lacks keep their defaults.</summary>
sealed class MessageReader
{
    /// <summary>
    /// Lets two references to one record yield the same object. Arrays, lists and objects are
    /// entered before they are filled, so a cycle finds the unfinished object instead of recursing
    /// forever.
    /// </summary>
    readonly Dictionary<SerializationRecordId, object> made = [];

    public static object Read(byte[] message, Type type) =>
        new MessageReader().Make(NrbfDecoder.Decode(new MemoryStream(message)), Nullable.GetUnderlyingType(type) ?? type);

    object Make(SerializationRecord record, Type type)
    {
        // Types from outside the core library may bear another name in the message; for them
        // MakeObject checks the members instead.
        if (!IsOurs(type) && !record.TypeNameMatches(type)) throw new InvalidCastException($"'{record.TypeName.FullName}' is no '{type}'.");
        if (made.TryGetValue(record.Id, out var known)) return known;

        // Nesting in the message drives this recursion. Too deep a one ends in an exception that
        // can be caught, not in a stack overflow that kills the process.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        return record switch
        {
            PrimitiveTypeRecord primitive => primitive.Value,
            ArrayRecord array => MakeArray(array, type),
            ClassRecord from when type.IsEnum => Enum.ToObject(type, from.GetRawValue("value__")!),
            ClassRecord from when type == typeof(Dictionary<string, string>) => MakeMap(from),
            ClassRecord from when type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) => MakeList(from, type),
            ClassRecord from => MakeObject(from, type),
            _ => throw new SerializationException($"A record of the kind {record.RecordType} stands for a value."),
        };
    }

    /// <summary>Whether the name tells of a type of the game's own. These are known by their members, so that they can be renamed and moved.</summary>
    static bool IsOurs(Type type) => type.GetElementType() is { } element ? IsOurs(element)
        : type.IsGenericType ? type.GetGenericArguments().Any(IsOurs)
        : type.Assembly != typeof(object).Assembly;

    /// <summary>
    /// Nothing is converted: an int in the message doesn't fit a long field, and null fits no value
    /// type.
    /// </summary>
    object? MakeValue(object? raw, Type type) => raw switch
    {
        null => type.IsValueType ? throw new InvalidCastException($"Nothing stands for a '{type}'.") : null,
        SerializationRecord record => Make(record, type),
        _ when raw.GetType() == type => raw,
        _ => throw new InvalidCastException($"'{raw.GetType()}' is no '{type}'."),
    };

    Array MakeArray(ArrayRecord record, Type type)
    {
        var element = type.GetElementType()!;
        // Arrays of objects come as records that still have to be made, item by item. Arrays of
        // primitives or strings come out typed and are returned as they are.
        Array raw = record is SZArrayRecord<SerializationRecord> objects ? objects.GetArray() : record.GetArray(type);
        if (raw.GetType() == type) return raw;

        var array = Array.CreateInstance(element, raw.Length);
        made[record.Id] = array;
        for (var i = 0; i < raw.Length; i++) array.SetValue(MakeValue(raw.GetValue(i), element), i);
        return array;
    }

    static Dictionary<string, string> MakeMap(ClassRecord record)
    {
        var map = new Dictionary<string, string>();
        // A key that occurs twice keeps its last value. The stored comparer isn't read, so the map
        // compares keys in the default way.
        foreach (ClassRecord pair in record.GetArrayRecord("KeyValuePairs")!.GetArray(typeof(KeyValuePair<string, string>[])))
            map[pair.GetString("key")!] = pair.GetString("value")!;
        return map;
    }

    object MakeList(ClassRecord record, Type type)
    {
        var list = (System.Collections.IList)Activator.CreateInstance(type)!;
        made[record.Id] = list;
        var items = MakeArray(record.GetArrayRecord("_items")!, type.GetGenericArguments()[0].MakeArrayType());
        // The stored array may have spare room at its end: with four slots and a _size of 3, the
        // fourth is dropped.
        foreach (var item in items.Cast<object?>().Take(record.GetInt32("_size"))) list.Add(item);
        return list;
    }

    object MakeObject(ClassRecord record, Type type)
    {
        var fields = StoredField.Of(type);
        // A single known member is enough to pass, so fields can be added or dropped. A type
        // without fields passes with any record.
        if (fields.Length > 0 && !fields.Any(field => record.HasMember(field.Name)))
            throw new InvalidCastException($"'{record.TypeName.FullName}' has no member of '{type}'.");

        // A constructor sets the defaults that absent members keep. A class without a public
        // parameterless one starts with all fields zero or null.
        var hasConstructor = type.IsValueType || type.GetConstructor(Type.EmptyTypes) != null;
        var value = hasConstructor ? Activator.CreateInstance(type)! : RuntimeHelpers.GetUninitializedObject(type);
        made[record.Id] = value;
        // The value stays boxed until it is returned, so that SetValue also fills structs in
        // place.
        foreach (var (name, field) in fields)
            if (record.HasMember(name)) field.SetValue(value, MakeValue(record.GetRawValue(name), field.FieldType));
        return value;
    }
}
