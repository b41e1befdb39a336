/*
 * Writes an object graph breadth first: Refer gives each object an id and queues it, and Write
 * takes objects from the queue until none is left. Structs, enums and strings are written on the
 * spot, while other objects leave only a reference where they are held. The body goes to its own
 * buffer, because the assemblies it needs are known only at its end but must be listed before it.
 * An instance serves a single message, as ids, known classes and libraries all belong to it.
 */
namespace Corvel.Nrbf;

using System.Reflection;
using System.Runtime.Serialization;

/// <summary>Writes one object with all that it holds as an MS-NRBF message.</summary>
sealed class MessageWriter
{
    enum Record : byte
    {
        Header = 0, ClassWithId = 1, SystemClass = 4, Class = 5, String = 6, Array = 7, Reference = 9, Null = 10, End = 11,
        Library = 12, PrimitiveArray = 15, StringArray = 17,
    }

    /// <summary>
    /// The position of each name is the number written to the message, so the order must stay.
    /// KindOf doesn't return ObjectArray, but the entry keeps the two after it at 6 and 7.
    /// </summary>
    enum Kind : byte { Primitive, String, Object, SystemClass, Class, ObjectArray, StringArray, PrimitiveArray }

    readonly record struct Member(string Name, Type Type, object? Value);

    readonly BinaryWriter to = new(new MemoryStream());
    readonly Dictionary<Assembly, int> libraries = [];
    /// <summary>
    /// The id of the first object written of each type. Its record holds the layout that later ones
    /// point to.
    /// </summary>
    readonly Dictionary<Type, int> written = [];
    /// <summary>
    /// Compares by reference, so equal but separate objects stay separate, and an overridden Equals
    /// has no say.
    /// </summary>
    readonly Dictionary<object, int> ids = new(ReferenceEqualityComparer.Instance);
    readonly Queue<object> waiting = [];
    /// <summary>
    /// Objects, inline strings, structs and libraries all draw from this counter, so no two share
    /// an id.
    /// </summary>
    int lastId;

    public static byte[] Write(object root)
    {
        var body = new MessageWriter();
        body.Refer(root);
        while (body.waiting.TryDequeue(out var next)) body.WriteObject(body.ids[next], next);

        var message = new MemoryStream();
        var to = new BinaryWriter(message);
        to.Write((byte)Record.Header);
        // The first number is the id of the root. Refer has to be called for the root before
        // anything else, so that it gets 1.
        foreach (var number in (int[])[1, -1, 1, 0]) to.Write(number);
        foreach (var (library, id) in body.libraries)
        {
            to.Write((byte)Record.Library);
            to.Write(id);
            to.Write(library.FullName!);
        }
        ((MemoryStream)body.to.BaseStream).WriteTo(message);
        to.Write((byte)Record.End);
        return message.ToArray();
    }

    /// <summary>
    /// Queues a value only the first time it is met, which also ends cycles.
    /// </summary>
    int Refer(object value)
    {
        if (ids.TryGetValue(value, out var id)) return id;

        waiting.Enqueue(value);
        return ids[value] = ++lastId;
    }

    void WriteObject(int id, object value)
    {
        // Strings held by others are written inline by WriteValue, so only a root string gets
        // here.
        if (value is string text) WriteString(id, text);
        else if (value is Array array) WriteArray(id, array);
        else WriteClass(id, value);
    }

    void WriteString(int id, string text)
    {
        to.Write((byte)Record.String);
        to.Write(id);
        to.Write(text);
    }

    void WriteArray(int id, Array array)
    {
        var type = array.GetType().GetElementType()!;
        // Arrays of several dimensions and arrays of arrays are refused.
        if (array.Rank != 1 || type.IsArray) throw new SerializationException($"Type '{array.GetType()}' is not marked as serializable.");

        var isPrimitive = Primitives.Have(type);
        to.Write((byte)(isPrimitive ? Record.PrimitiveArray : type == typeof(string) ? Record.StringArray : Record.Array));
        to.Write(id);
        // Only the general form states its shape and rank; the other two records imply a single
        // dimension.
        if (!isPrimitive && type != typeof(string))
        {
            to.Write((byte)0);
            to.Write(1);
        }
        to.Write(array.Length);
        // Primitive arrays give the element's code, general ones its kind and detail. String
        // arrays need neither.
        if (isPrimitive) to.Write(Primitives.Code(type));
        else if (type != typeof(string))
        {
            to.Write((byte)KindOf(type));
            WriteDetail(type);
        }

        // Gives the same bytes as the loop, but in one go.
        if (array is byte[] bytes) to.Write(bytes);
        else foreach (var item in array) WriteValue(type, item);
    }

    void WriteClass(int id, object value)
    {
        var type = value.GetType();
        // The members are walked several times. Without the list, each walk would read the fields
        // anew.
        var members = MembersOf(value, type).ToList();
        if (written.TryGetValue(type, out var same))
        {
            // The layout isn't repeated, so MembersOf must give the same names and types in the
            // same order for every value of a type.
            to.Write((byte)Record.ClassWithId);
            to.Write(id);
            to.Write(same);
        }
        else
        {
            written[type] = id;
            // A boxed primitive as the root has the kind Primitive, and is still written as a
            // system class without a library.
            var isSystem = KindOf(type) != Kind.Class;
            to.Write((byte)(isSystem ? Record.SystemClass : Record.Class));
            to.Write(id);
            to.Write(type.FullName!);
            to.Write(members.Count);
            foreach (var member in members) to.Write(member.Name);
            // All names come first, then all kinds, then all details; mixing them per member would
            // make the message unreadable.
            foreach (var member in members) to.Write((byte)KindOf(member.Type));
            foreach (var member in members) WriteDetail(member.Type);
            if (!isSystem) to.Write(Library(type));
        }
        foreach (var member in members) WriteValue(member.Type, member.Value);
    }

    static IEnumerable<Member> MembersOf(object value, Type type)
    {
        if (Primitives.Have(type)) return [new("m_value", type, value)];
        if (type.IsEnum)
        {
            var number = type.GetEnumUnderlyingType();
            return [new("value__", number, Convert.ChangeType(value, number))];
        }
        // These names mimic the stored form of the framework's own dictionary; MessageReader takes
        // only KeyValuePairs from it.
        if (value is Dictionary<string, string> map)
            return
            [
                new("Version", typeof(int), 0),
                new("Comparer", typeof(object), null),
                new("HashSize", typeof(int), map.Count),
                new("KeyValuePairs", typeof(KeyValuePair<string, string>[]), map.ToArray()),
            ];
        if (value is KeyValuePair<string, string> pair)
            return [new("key", typeof(string), pair.Key), new("value", typeof(string), pair.Value)];
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
        {
            var list = (System.Collections.IList)value;
            // Copies just the items in use, so _size equals the length of _items: a list of 3 with
            // room for 4 writes 3.
            var items = Array.CreateInstance(type.GetGenericArguments()[0], list.Count);
            list.CopyTo(items, 0);
            return [new("_items", items.GetType(), items), new("_size", typeof(int), list.Count), new("_version", typeof(int), 0)];
        }
        return StoredField.Of(type).Select(field => new Member(field.Name, field.Field.FieldType, field.Field.GetValue(value)));
    }

    void WriteValue(Type declared, object? value)
    {
        if (value == null)
        {
            to.Write((byte)Record.Null);
            return;
        }
        // The declared type must match exactly. A subclass in a field of its base type is refused,
        // and so is a nullable that has a value.
        if (value.GetType() != declared)
            throw new SerializationException($"Type '{value.GetType()}' stands where '{declared}' is declared.");

        if (Primitives.Have(declared)) Primitives.Write(to, value);
        else if (value is string text) WriteString(++lastId, text);
        else if (declared.IsValueType) WriteClass(++lastId, value);
        else
        {
            // The object itself follows later from the queue, so long chains of objects don't
            // deepen the call stack.
            var id = Refer(value);
            to.Write((byte)Record.Reference);
            to.Write(id);
        }
    }

    static Kind KindOf(Type type)
    {
        if (Primitives.Have(type)) return Kind.Primitive;
        if (type == typeof(string)) return Kind.String;
        if (type == typeof(object)) return Kind.Object;
        if (type == typeof(string[])) return Kind.StringArray;
        if (type.IsArray && Primitives.Have(type.GetElementType()!)) return Kind.PrimitiveArray;

        // An array counts to the assembly of its elements, but a List to the core library,
        // whatever it holds. Primitives, string and object live there too and so must be sorted
        // out above.
        return type.Assembly == typeof(object).Assembly ? Kind.SystemClass : Kind.Class;
    }

    /// <summary>
    /// Strings, plain objects and string arrays are fully told by their kind and add nothing.
    /// </summary>
    void WriteDetail(Type type)
    {
        switch (KindOf(type))
        {
            case Kind.Primitive: to.Write(Primitives.Code(type)); break;
            case Kind.PrimitiveArray: to.Write(Primitives.Code(type.GetElementType()!)); break;
            case Kind.SystemClass: to.Write(type.FullName!); break;
            case Kind.Class:
                to.Write(type.FullName!);
                to.Write(Library(type));
                break;
        }
    }

    /// <summary>
    /// Write lists each library entered here ahead of the body, so an id may be used at once.
    /// </summary>
    int Library(Type type) => libraries.TryGetValue(type.Assembly, out var id) ? id : libraries[type.Assembly] = ++lastId;
}
