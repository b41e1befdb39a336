/*
 * Walks by reflection through the types that are written to saves and lists the names a later
 * build must still know. Collect chooses the starting points: documents and agenda entries,
 * neighbour traits, local save keys and serializable types. AddMembers descends from a type into
 * its members, keys and elements, and hands messages to AddFields and enumerations to AddValues.
 * One instance serves a whole collection, so its two sets gather the result and stop repeated
 * visits.
 */
namespace Client.Tests.Saves;

using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Varnel.Ostrel;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Collects the names by which the code finds what it has stored.</summary>
sealed class StoredNames
{
    /// <summary>
    /// Ordinal order doesn't depend on the machine's culture, so the written list comes out in the
    /// same order everywhere.
    /// </summary>
    readonly SortedSet<string> names = new(StringComparer.Ordinal);
    /// <summary>
    /// Without it a type that contains itself, directly or through others, would be walked forever.
    /// </summary>
    readonly HashSet<Type> seen = [];

    public static IReadOnlyCollection<string> Collect()
    {
        var all = new StoredNames();
        foreach (var type in Hooks.Classes.Where(type => type != typeof(UnknownEntry)))
        {
            var isStored = type.IsSubclassOf(typeof(Document)) || type.IsSubclassOf(typeof(AgendaEntry));
            if (isStored) all.AddMembers(type, DocumentJson.Documents);
            // Traits give their own names alone; their members are not walked here.
            if (isStored || type.IsAssignableTo(typeof(INeighbourTrait))) all.names.Add(StoredAttribute.NameOf(type));
        }

        foreach (var key in Enum.GetValues<LocalSaveKey>()) all.names.Add($"{nameof(LocalSaveKey)}.{StoredAttribute.NameOf(key)}");
        // Compiler-generated types are left out, since their names aren't chosen in the source and
        // can change with unrelated edits.
        foreach (var type in typeof(LocalSaveKey).Assembly.GetTypes().Concat(typeof(Engine.Json).Assembly.GetTypes()))
            if (type.IsDefined(typeof(SerializableAttribute), inherit: false) && !type.IsDefined(typeof(CompilerGeneratedAttribute))) all.AddMembers(type, Engine.Json.Options);
        return all.names;
    }

    void AddMembers(Type type, JsonSerializerOptions options)
    {
        // A nullable value counts as its underlying type, so int and int? are visited once between
        // them.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (!seen.Add(type)) return;
        if (typeof(IMessage).IsAssignableFrom(type))
        {
            // The descriptor is an instance property of IMessage, so an empty message is created
            // just to read it.
            AddFields(((IMessage)Activator.CreateInstance(type)!).Descriptor);
            return;
        }

        if (type.IsEnum) AddValues(type, areNumbers: options == Engine.Json.Options);
        var form = options.GetTypeInfo(type);
        foreach (var part in new[] { form.KeyType, form.ElementType }.OfType<Type>()) AddMembers(part, options);
        // A member counts if reading can fill it, through a setter or a constructor parameter.
        // Computed, get-only members hold nothing that a save could lose. The serializer's own
        // view of the type supplies the names, so renaming attributes and naming policies are
        // already applied.
        foreach (var member in form.Properties.Where(member => member.Set != null || member.AssociatedParameter != null))
        {
            names.Add($"{StoredAttribute.NameOf(type)}.{member.Name}");
            AddMembers(member.PropertyType, options);
        }
    }

    /// <summary>Messages are stored by the numbers of their fields.</summary>
    void AddFields(MessageDescriptor message)
    {
        // Add returns false for a line that is already listed, which also ends the descent into
        // messages that contain themselves.
        foreach (var field in message.Fields.InDeclarationOrder())
            if (names.Add($"{message.FullName}.{field.Name} = {field.FieldNumber}") && field.FieldType == FieldType.Message)
                AddFields(field.MessageType);
    }

    void AddValues(Type type, bool areNumbers)
    {
        // An enumeration's values are its public static fields. With numbers a line reads like
        // "Kind.Big = 2", without them "Kind.Big", so renumbering matters just where numbers are
        // stored.
        foreach (var value in type.GetFields(BindingFlags.Public | BindingFlags.Static))
        {
            var number = areNumbers ? $" = {Convert.ToInt64(value.GetValue(null))}" : "";
            names.Add($"{StoredAttribute.NameOf(type)}.{StoredAttribute.NameOf(value)}{number}");
        }
    }
}
