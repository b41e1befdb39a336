/*
 * Builds nodes, components and records from the XML of one asset, in three passes. ReadNode and
 * MakeRecord first walk the elements recursively, set plain values on the way, queue references in
 * links and list new objects in made. Read then runs the links, and at last Complete fills or
 * refuses the fields that are still empty. Neither list is ever cleared, so an instance serves a
 * single Read. Errors in the asset leave as a TemplateException with the line of the element or
 * attribute at fault.
 */
namespace Engine;

using System.Collections;
using System.Reflection;
using System.Xml;
using System.Xml.Linq;

/// <summary>
/// Builds what an XML asset describes. An element with a name is a node, one without is a component of the node around it, one in lower
/// case is a record for the field of its name. A root that is neither node nor component makes that object.
/// </summary>
sealed partial class TemplateReader(Bundle bundle, string file, List<Task> waits)
{
    /// <summary>
    /// ReadNode and MakeRecord count their nesting together in depth; the 101st level throws.
    /// </summary>
    const int Deepest = 100;

    /// <summary>
    /// Assignments that have to wait until the whole tree stands, in the order in which they were
    /// met.
    /// </summary>
    readonly List<Action> links = [];
    /// <summary>
    /// The objects that Complete goes through. Node is where its search by name starts, null for a
    /// record outside a tree, and At gives the line for its errors. Nodes and the components of a
    /// copied template are not listed.
    /// </summary>
    readonly List<(object Made, Node? Node, XElement At)> made = [];
    int depth;

    public Thing Read(ReadOnlyMemory<byte> text)
    {
        XElement root;
        try
        {
            using var reader = XmlReader.Create(new MemoryStream(text.ToArray()));
            // SetLineInfo keeps the positions that Fault reports; without it elements and
            // attributes would have no line.
            root = XDocument.Load(reader, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException e)
        {
            throw new TemplateException(file, Math.Max(1, e.LineNumber), e.Message);
        }

        // The three fixed words are tested before TypeOf, which throws for a name that is no
        // class.
        var result = root.Name.LocalName is "Node" or "Box" or "Use" || TypeOf(root).IsSubclassOf(typeof(Component))
            ? ReadNode(root, null)
            : MakeRecord(TypeOf(root), root, null) as Thing ?? throw Fault(root, $"{root.Name.LocalName} is no asset");
        // Names are resolved once the whole tree is built, so a field may name a node further down.
        foreach (var link in links) link();
        // Must follow the links: a field whose link hasn't run still looks empty, and would be
        // filled by name or fail the load.
        foreach (var (target, node, at) in made) Complete(target, node, at);
        return result;
    }

    Node ReadNode(XElement element, Node? parent)
    {
        if (++depth > Deepest) throw Fault(element, "too deep");

        var kind = element.Name.LocalName;
        // An "at" makes a Box of any element, even one called Node or after a component. A Use
        // gets its kind from the template, so Place refuses an "at" if the copy is no box.
        var node = kind == "Use" ? Copy(element) : kind == "Box" || element.Attribute("at") is not null
            ? new Box(NameOf(element, parent), outside: true)
            : new Node(NameOf(element, parent), outside: true);
        if (parent is not null) node.SetParent(parent);
        if (element.Attribute("at") is { } at) Place(node, at, element.Attribute("pivot"));

        // A component's element stands for a node that carries it. It is attached before the
        // attributes are read, because SetOn looks for their fields in it.
        if (kind is not ("Node" or "Box" or "Use")) Attach(element, node);
        foreach (var attribute in element.Attributes())
        {
            // These have been used above. A pivot without an "at" has not, so it goes on as an
            // ordinary field.
            if (attribute.Name.LocalName is "name" or "at" or "template"
                || attribute.Name.LocalName == "pivot" && element.Attribute("at") is not null) continue;
            // A new node offers just the component that its element names, while a copy offers all
            // that its template brought along.
            SetOn(node, attribute, last: kind != "Use");
        }
        // Records inside a Use belong to the copy's first component, elsewhere to the one just
        // attached. A plain node has none, so a record in it is an error.
        ReadContent(element, node, kind == "Use" ? node.Components.FirstOrDefault() : node.Components.LastOrDefault());
        depth--;
        return node;
    }

    void ReadContent(XElement element, Node node, Component? component)
    {
        foreach (var child in element.Elements())
        {
            var kind = child.Name.LocalName;
            // Records are left for ReadRecords at the end, which has to see all of one name
            // together.
            if (char.IsAsciiLetterLower(kind[0])) continue;
            // A name turns a component's element into a child node of its own; without one the
            // component joins this node.
            if (kind is "Node" or "Box" or "Use" || child.Attribute("name") is not null && TypeOf(child).IsSubclassOf(typeof(Component)))
                ReadNode(child, node);
            else if (TypeOf(child).IsSubclassOf(typeof(Component)))
            {
                var added = Attach(child, node);
                foreach (var attribute in child.Attributes()) Set(added, attribute, node);
                // Records in this element now belong to the added component, but nodes in it still
                // become children of the same node.
                ReadContent(child, node, added);
            }
            else FillByType(component ?? throw Fault(child, $"{kind} is no component"), child, node);
        }
        ReadRecords(element, component, node);
    }

    Component Attach(XElement element, Node node)
    {
        var component = (Component)Fields.Of(TypeOf(element)).New();
        node.Attach(component);
        // Being listed here is what gets the component's empty fields filled or refused at the
        // end.
        made.Add((component, node, element));
        return component;
    }

    Node Copy(XElement element)
    {
        var template = element.Attribute("template") ?? throw Fault(element, "Use needs a template");
        // Asset throws rather than return null, so there is a template to clone. The name may lead
        // to another bundle.
        var copy = ((Node)Asset(typeof(Node), template.Value, template)!).CloneOutside();
        if (element.Attribute("name") is { } name) copy.Name = name.Value;
        return copy;
    }

    /// <summary>
    /// Only a root may go without a name; it takes that of its file, so "shop.xml" gives "shop".
    /// </summary>
    string NameOf(XElement element, Node? parent) => element.Attribute("name")?.Value
        ?? (parent is null ? Path.GetFileNameWithoutExtension(file) : throw Fault(element, "a node needs a name"));

    void Place(Node node, XAttribute at, XAttribute? pivot)
    {
        if (node is not Box box) throw Fault(at, $"'{node.Name}' is no box: its template needs an 'at' too");

        // Stays null without a pivot, which leaves it to Placement to derive one from the anchor.
        object? point = null;
        if (pivot is not null && !TemplateValues.TryRead(typeof(Vector2), pivot.Value, null, out point))
            throw Fault(pivot, $"'{pivot.Value}' is no pivot");
        if (!Placement.Apply(box, at.Value, (Vector2?)point)) throw Fault(at, $"'{at.Value}' is no place");
    }

    /// <summary>Sets a field of the node or of its components; "inner.field" sets one of a node further in.</summary>
    void SetOn(Node node, XAttribute attribute, bool last)
    {
        var name = attribute.Name.LocalName;
        var target = node;
        // The last dot parts the path from the field: "row.icon.Color" sets Color on what
        // "row/icon" leads to. All components of that node are then tried, as none of them was
        // named by this element.
        if (name.LastIndexOf('.') is > 0 and var dot)
        {
            target = Below(node, name[..dot].Replace('.', '/')) ?? throw Fault(attribute, $"'{node.Name}' has no '{name[..dot]}'");
            name = name[(dot + 1)..];
            last = false;
        }
        // Only a path such as "row.at" gets here, since ReadNode has taken the plain "at" out. It
        // sets no pivot.
        if (name == "at")
        {
            Place(target, attribute, null);
            return;
        }

        // Components go before the node, so a field name that both have means the component's, and
        // the first component that has it takes the value.
        foreach (var component in last ? target.Components.TakeLast(1) : target.Components)
        {
            if (Fields.Of(component.GetType()).Find(name) is not { } field) continue;
            Assign(component, field, attribute.Value, target, attribute);
            return;
        }
        var own = Fields.Of(target.GetType()).Find(name) ?? throw Fault(attribute, target.Components.LastOrDefault() is { } first
            ? $"{first.GetType().Name} '{target.Name}' has no field '{name}'"
            : $"'{target.Name}' has no field '{name}'");
        Assign(target, own, attribute.Value, target, attribute);
    }

    void Set(object target, XAttribute attribute, Node? node)
    {
        var name = attribute.Name.LocalName;
        // A field called "name" goes first. Failing that, the attribute names the object itself,
        // unless it is a component.
        if (Fields.Of(target.GetType()).Find(name) is { } field) Assign(target, field, attribute.Value, node, attribute);
        else if (name == "name" && target is Thing thing and not Component) thing.Name = attribute.Value;
        else throw Fault(attribute, $"{target.GetType().Name} has no field '{name}'");
    }

    void ReadRecords(XElement element, object? owner, Node? node)
    {
        // Elements of one name are gathered even if others stand between them, so a list is put
        // together and set once.
        foreach (var group in element.Elements().Where(child => char.IsAsciiLetterLower(child.Name.LocalName[0]))
            .GroupBy(child => child.Name.LocalName))
        {
            var first = group.First();
            var field = owner is null ? null : Fields.Of(owner.GetType()).Find(group.Key);
            // A missing owner ends here too, which is why the lines below may take it as present.
            if (field is null) throw Fault(first, $"{owner?.GetType().Name ?? "the node"} has no field '{group.Key}'");

            if (!Fields.IsList(field.Type))
            {
                if (group.Skip(1).FirstOrDefault() is { } second) throw Fault(second, $"'{group.Key}' is there twice");
                Put(owner!, field, MakeRecord(field.Type, first, node), first);
                continue;
            }
            var item = ItemType(field.Type);
            // Items that the field already holds stay in front: a list of one with two elements
            // added ends with three.
            var items = ((IEnumerable?)field.Get(owner!))?.Cast<object?>().ToList() ?? [];
            items.AddRange(group.Select(record => MakeRecord(item, record, node)));
            Put(owner!, field, ListOf(field.Type, item, items), first);
        }
    }

    object MakeRecord(Type type, XElement element, Node? node)
    {
        // An element with nothing but text is a value: a "speed" element around 3 gives the number
        // 3. If the text can't be read as the type, it goes on as a record.
        if (!element.HasAttributes && !element.HasElements && TemplateValues.TryRead(type, element.Value.Trim(), null, out var value))
            return value!;
        if (++depth > Deepest) throw Fault(element, "too deep");
        // A string gets here only if its element has attributes or children, because TryRead
        // accepts any text for it.
        if (type.IsAbstract || type == typeof(string)) throw Fault(element, $"'{element.Name.LocalName}' can't be read as {type.Name}");

        var record = type.IsValueType ? Activator.CreateInstance(type)! : Fields.Of(type).New();
        // Set before the attributes, so that a "name" among them replaces the file's name.
        if (record is Thing thing) thing.Name = Path.GetFileNameWithoutExtension(file);
        made.Add((record, node, element));
        foreach (var attribute in element.Attributes()) Set(record, attribute, node);
        foreach (var child in element.Elements().Where(child => !char.IsAsciiLetterLower(child.Name.LocalName[0])))
            FillByType(record, child, node);
        ReadRecords(element, record, node);
        depth--;
        return record;
    }

    void FillByType(object owner, XElement element, Node? node)
    {
        var type = TypeOf(element);
        // The first field that can hold the type wins, directly or as a list's item, so the order
        // of the fields decides between several.
        foreach (var field in Fields.Of(owner.GetType()).All)
        {
            // A field of type object would swallow every element, so it doesn't count here; a list
            // of objects still does.
            if (field.Type != typeof(object) && field.Type.IsAssignableFrom(type))
            {
                Put(owner, field, MakeRecord(type, element, node), element);
                return;
            }
            if (!Fields.IsList(field.Type) || !ItemType(field.Type).IsAssignableFrom(type)) continue;

            // The list is copied, extended by one and set anew, so several elements of one type
            // add up in their order.
            var items = ((IEnumerable?)field.Get(owner))?.Cast<object?>().ToList() ?? [];
            items.Add(MakeRecord(type, element, node));
            Put(owner, field, ListOf(field.Type, ItemType(field.Type), items), element);
            return;
        }
        throw Fault(element, $"{owner.GetType().Name} has no field for a {type.Name}");
    }

    Type TypeOf(XElement element) =>
        TemplateTypes.Find(element.Name.LocalName) ?? throw Fault(element, $"there is no class '{element.Name.LocalName}'");

    /// <summary>
    /// A setter called by reflection has its own exception wrapped in a TargetInvocationException,
    /// so the inner message is the one that says what went wrong.
    /// </summary>
    void Put(object target, TemplateField field, object? value, IXmlLineInfo at)
    {
        try
        {
            field.Set(target, value);
        }
        catch (Exception e) when (e is TargetInvocationException or ArgumentException)
        {
            throw Fault(at, $"{target.GetType().Name}.{field.Name}: {(e.InnerException ?? e).Message}");
        }
    }

    TemplateException Fault(IXmlLineInfo at, string fault) => new(file, at, fault);
}
