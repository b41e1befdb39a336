namespace Varnel.Ostrel.Server.World;

/// <summary>One document's cache entry: its JSON as committed, and the object deserialized from it on first use.</summary>
sealed class Slot(Type type, string name, long owner, string id, Action<string> log)
{
    Document? value;

    public string Type => name;
    public long Owner => owner;
    public string Id => id;

    /// <summary>The text in the store. What the agenda has committed gets there later.</summary>
    public string? Stored { get; set; }

    public string? Json { get; private set; }
    public bool Edited { get; private set; }
    public bool Deleted { get; private set; }

    public bool Exists => !Deleted && (Edited || Json is not null);

    public Document Value => value ??= Make(Deleted ? null : Json, Report);

    public void Edit()
    {
        if (Deleted) value = null;
        _ = Value;
        Edited = true;
        Deleted = false;
    }

    public void Delete()
    {
        value = null;
        Edited = true;
        Deleted = true;
    }

    public void Load(string json) => Json = Stored = json;

    /// <summary>The text to commit now, null for a deleted document.</summary>
    public string? Serialize() => Deleted ? null : DocumentJson.Write(Value);

    public void Keep(string? json)
    {
        Json = json;
        Edited = false;
        Deleted = false;
    }

    public void Drop()
    {
        value = null;
        Edited = false;
        Deleted = false;
    }

    /// <summary>Fails for a document that was changed though the call had only read it. One that an older version wrote is fine.</summary>
    public void CheckUnchanged()
    {
        var text = DocumentJson.Write(Value);
        if (text != Json && text != DocumentJson.Write(Make(Json)))
            throw new InvalidOperationException($"{Type} of {owner} was changed without Edit.");
    }

    /// <summary>Fails for a document that would come back different after a restart.</summary>
    public void CheckLasting(string json)
    {
        if (DocumentJson.Write(Make(json)) != json)
            throw new InvalidOperationException($"{Type} loses something when it is stored: {json}");
    }

    void Report(List<string> forgotten) =>
        log($"Reading all of {name} of player {owner} failed: Nobody knows {string.Join(", ", forgotten)} any more.");

    Document Make(string? json, Action<List<string>>? forgotten = null)
    {
        var document = json is null ? (Document)Activator.CreateInstance(type)! : (Document)DocumentJson.Read(json, type, forgotten);
        document.Owner = owner;
        document.Id = id;
        return document;
    }
}
