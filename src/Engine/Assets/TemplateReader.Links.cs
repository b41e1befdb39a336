/*
 * Turns the text of an attribute into the value of a field. Assign sets plain values and assets at
 * once, but queues references to nodes and components in links, because their targets may not be
 * built yet. When Read runs the links, Find looks for the name from the node outwards and turns to
 * the assets last. Complete comes after that and fills what is still empty by comparing names.
 */
namespace Engine;

using System.Collections;
using System.Xml;
using System.Xml.Linq;

/// <summary>Fields: plain values, lists, and names that lead to other nodes and assets.</summary>
partial class TemplateReader
{
    /// <summary>
    /// The type of the field decides: a list is split at commas, a type found in the tree waits for
    /// the links, anything else is read now. A value type hands over its present value, so that a
    /// shorter text can keep part of it. On a node, Angles "90" is read as "0 0 90" and Scale "2"
    /// as "2 2 2".
    /// </summary>
    void Assign(object target, TemplateField field, string text, Node? node, IXmlLineInfo at)
    {
        var type = field.Type;
        if (Fields.IsList(type))
        {
            var item = ItemType(type);
            var words = text.Split(',', StringSplitOptions.TrimEntries);
            // Splitting an empty text gives one empty word. Without this line it would be looked
            // up as a name or parsed as an item instead of giving an empty list.
            if (words is [""]) words = [];
            if (IsInTree(item))
                links.Add(() => Put(target, field, ListOf(type, item, words.SelectMany(word => FindAll(item, word, node, at))), at));
            else Put(target, field, ListOf(type, item, words.Select(word => Value(item, word, null, at))), at);
        }
        else if (IsInTree(type)) links.Add(() => Put(target, field, text == "" ? null : Find(type, text, node, at), at));
        else Put(target, field, field.Name switch
        {
            // Plain drawings are turned about one axis, and grow evenly.
            nameof(Node.Angles) when target is Node && !text.Contains(' ') => Value(type, "0 0 " + text, null, at),
            nameof(Node.Scale) when target is Node && !text.Contains(' ') => Value(type, $"{text} {text} {text}", null, at),
            _ => Value(type, text, type.IsValueType ? field.Get(target) : null, at),
        }, at);
    }

    object? Value(Type type, string text, object? old, IXmlLineInfo at)
    {
        // A material's text describes it in place, so it must be caught before the next line takes
        // it for the name of an asset.
        if (type == typeof(Material) && text != "") return ReadMaterial(text, at);
        if (type.IsAssignableTo(typeof(Thing))) return text == "" ? null : Asset(type, text, at);
        return TemplateValues.TryRead(type, text, old, out var value)
            ? value
            : throw Fault(at, $"'{text}' is no {(Nullable.GetUnderlyingType(type) ?? type).Name}");
    }

    /// <summary>"name" in the same bundle, "bundle:name" elsewhere.</summary>
    Thing? Asset(Type type, string name, IXmlLineInfo at)
    {
        // Without a colon the index is -1, so the slice from colon + 1 is the whole name.
        var colon = name.IndexOf(':');
        var from = colon < 0 ? bundle : Bundle.Named(name[..colon]) ?? throw Fault(at, $"the bundle '{name[..colon]}' isn't loaded");
        if (from.Get(type, name[(colon + 1)..], waits) is { } asset) return asset;

        throw Fault(at, $"there is no {type.Name} '{name}'");
    }

    /// <summary>A shader's name and its values: "UI/Gradient; _Top=white; _Bottom=#FFE9AE".</summary>
    Material ReadMaterial(string text, IXmlLineInfo at)
    {
        var parts = text.Split(';', StringSplitOptions.TrimEntries);
        var material = new Material(parts[0]) { Name = parts[0] };
        foreach (var part in parts[1..])
        {
            // Exactly one equals sign is accepted. A semicolon at the end leaves an empty part,
            // which fails here as well.
            if (part.Split('=', StringSplitOptions.TrimEntries) is not [var name, var word]) throw Fault(at, $"'{part}' is no name=value");

            // The first kind that fits wins: a lone number becomes a float, and a text is tried as
            // four numbers only if it is no colour either.
            if (TemplateValues.TryRead(typeof(float), word, null, out var number)) material.Set(name, (float)number!);
            else if (TemplateValues.TryRead(typeof(Color), word, null, out var color)) material.Set(name, (Color)color!);
            else if (TemplateValues.TryRead(typeof(Vector4), word, null, out var vector)) material.Set(name, (Vector4)vector!);
            else throw Fault(at, $"'{word}' is no number, colour or vector");
        }
        return material;
    }

    /// <summary>
    /// Interfaces count because a node or component may implement them. List interfaces are left
    /// out, since their items decide where to look.
    /// </summary>
    static bool IsInTree(Type type) =>
        type.IsAssignableTo(typeof(Node)) || type.IsAssignableTo(typeof(Component)) || type.IsInterface && !Fields.IsList(type);

    /// <summary>The nearest of that name or path: below the node itself, then around it, then another template.</summary>
    object Find(Type type, string name, Node? node, IXmlLineInfo at)
    {
        // Tells two failures apart: a node of that name exists but has nothing of the wanted type,
        // or there is no such node and the name may still be an asset's.
        var seen = false;
        // Each round widens the search by one parent. A match without the wanted type doesn't end
        // it, so a fitting node further out can still be found.
        for (var around = node; around is not null; around = around.Parent)
        {
            var found = around.Name == name ? around : Below(around, name);
            seen |= found is not null;
            if (found is not null && As(type, found) is { } wanted) return wanted;
        }
        if (seen) throw Fault(at, $"'{name}' has no {type.Name}");
        if (type.IsInterface) throw Fault(at, $"there is no '{name}'");
        return Asset(type, name, at)!;
    }

    IEnumerable<object> FindAll(Type type, string name, Node? node, IXmlLineInfo at)
    {
        if (!name.EndsWith("/*")) return [Find(type, name, node, at)];
        return ((Node)Find(typeof(Node), name[..^2], node, at)).Children.Select(child => As(type, child)).OfType<object>();
    }

    static Node? Below(Node node, string path)
    {
        // The whole path is tried first. If that fails, only its first part is searched for and
        // the rest is followed from there: "row/icon" becomes Search("row"), then Find("icon").
        if (node.Find(path) is { } direct) return direct;

        var slash = path.IndexOf('/');
        return slash < 0 ? node.Search(path) : node.Search(path[..slash])?.Find(path[(slash + 1)..]);
    }

    /// <summary>
    /// The node itself goes before its components, and of these the first that fits is taken.
    /// </summary>
    static object? As(Type type, Node node) => type.IsInstanceOfType(node) ? node : node.Components.Find(type.IsInstanceOfType);

    /// <summary>
    /// Fields without a value take the first node below that is named like them. A non-nullable one left empty fails the load.
    /// </summary>
    void Complete(object target, Node? node, XElement at)
    {
        foreach (var field in Fields.Of(target.GetType()).All)
        {
            // Value types are passed over, nullable ones too, and whatever an attribute, a link or
            // a constructor has set stays.
            if (field.Type.IsValueType || field.Get(target) is not null) continue;

            if (node is not null && IsInTree(field.Type) && Like(node, Fields.Plain(field.Name), field.Type) is { } found)
                Put(target, field, found, at);
            else if (!field.MayBeEmpty)
                throw Fault(at, $"no {field.Type.Name} named '{Fields.Plain(field.Name)}' fills {target.GetType().Name}.{field.Name}");
        }
    }

    static object? Like(Node node, string name, Type type)
    {
        // Goes depth first: a child and all below it come before the next sibling. A child with
        // the right name but the wrong type is still searched further down.
        foreach (var child in node.OwnChildren)
        {
            if (Fields.Plain(child.Name).Equals(name, StringComparison.OrdinalIgnoreCase) && As(type, child) is { } found) return found;
            if (Like(child, name, type) is { } deeper) return deeper;
        }
        return null;
    }

    /// <summary>
    /// Both int[] and List&lt;int&gt; give int; a list that is neither array nor generic has items
    /// of type object.
    /// </summary>
    static Type ItemType(Type list) => list.GetElementType() ?? (list.IsGenericType ? list.GetGenericArguments()[0] : typeof(object));

    static IList ListOf(Type list, Type item, IEnumerable<object?> values)
    {
        var all = values.ToArray();
        if (list.IsArray)
        {
            var array = Array.CreateInstance(item, all.Length);
            for (var i = 0; i < all.Length; i++) array.SetValue(all[i], i);
            return array;
        }

        // Whatever is no array gets a List, which also fits fields declared as an interface such
        // as IReadOnlyList.
        var items = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(item))!;
        foreach (var value in all) items.Add(value);
        return items;
    }
}
