/*
 * Walks a stored JSON tree side by side with the type it should become, and removes enumeration
 * values that the document serializer rejects. IsOne answers true only for such a value itself;
 * the list, dictionary or object around it then does the removing, while found collects the names.
 */
namespace Varnel.Ostrel.Server.World;

using System.Text.Json;
using System.Text.Json.Nodes;

/// <summary>Finds the values of enumerations that an earlier version has stored and this one doesn't know.</summary>
sealed class ForgottenValues
{
    readonly List<string> found = [];

    /// <summary>Takes them out of lists, keys and members, and names them.</summary>
    public static List<string> TakeOut(JsonNode? document, Type type)
    {
        var values = new ForgottenValues();
        values.IsOne(document, type);
        return values.found;
    }

    bool IsOne(JsonNode? content, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (content is JsonValue value) return type.IsEnum && !IsKnown(value, type);

        var form = DocumentJson.Documents.GetTypeInfo(type);
        if (content is JsonArray rows && form.ElementType is { } element)
        {
            // Goes backwards, so that a removal shifts only rows already checked: if rows 1 and 2
            // of four are unknown, 2 goes first and 1 keeps its place.
            for (var i = rows.Count - 1; i >= 0; i--)
                if (IsOne(rows[i], element)) rows.RemoveAt(i);
        }
        else if (content is JsonObject entries && form is { KeyType: { } key, ElementType: { } entry })
        {
            // An unknown key or value takes the whole entry with it. The loop runs over a copy,
            // since entries shrinks meanwhile.
            foreach (var (name, held) in entries.ToList())
                if (IsOne(JsonValue.Create(name), key) || IsOne(held, entry)) entries.Remove(name);
        }
        else if (content is JsonObject members)
        {
            foreach (var member in form.Properties)
                if (IsOne(members[member.Name], member.PropertyType)) members.Remove(member.Name);
        }
        return false;
    }

    bool IsKnown(JsonValue value, Type type)
    {
        try
        {
            // Tries the same options as the reading does, so both agree on what is known.
            value.Deserialize(type, DocumentJson.Documents);
            return true;
        }
        catch (JsonException)
        {
            found.Add($"{type.Name}.{value}");
            return false;
        }
    }
}
