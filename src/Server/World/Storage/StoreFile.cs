namespace Varnel.Ostrel.Server.World;

using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

/// <summary>
/// One SQLite file of documents. Nothing else in the server speaks SQL.
/// SQLite checks only its own structure, so each write also updates a checksum over all documents.
/// </summary>
sealed class StoreFile : IDisposable
{
    public const int Full = 13;

    const int Error = 1, Busy = 5, ReadOnly = 8, Corrupt = 11, Constraint = 19, NotADatabase = 26;
    const int FormatByte = 18, NewestFormat = 2, FewPages = 4096;

    static readonly string[] sideFiles = ["-wal", "-shm"];

    readonly SqliteConnection connection;
    readonly HashSet<string> types = [];
    readonly SqliteCommand write, delete, seal;
    long checksum;
    bool syncs = true;

    StoreFile(SqliteConnection connection)
    {
        this.connection = connection;
        Execute("PRAGMA locking_mode=EXCLUSIVE; PRAGMA journal_mode=WAL; PRAGMA synchronous=FULL");
        if (Ask("PRAGMA integrity_check(1)") is not "ok") throw new InvalidDataException("The structure is damaged");

        // The last statement deletes nothing, but fails at once on a file that can't be written.
        Execute("""
            BEGIN EXCLUSIVE;
            CREATE TABLE IF NOT EXISTS documents
                (type TEXT, owner INTEGER, id TEXT, json TEXT, PRIMARY KEY (type, owner, id)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS seal (only INTEGER PRIMARY KEY, writes INTEGER, checksum INTEGER);
            DELETE FROM seal WHERE only <> 0;
            COMMIT
            """);
        Verify();
        write = Prepare("INSERT OR REPLACE INTO documents VALUES ($type, $owner, $id, $json)", "$type", "$owner", "$id", "$json");
        delete = Prepare("DELETE FROM documents WHERE type = $type AND owner = $owner AND id = $id", "$type", "$owner", "$id");
        seal = Prepare("INSERT OR REPLACE INTO seal VALUES (0, $writes, $checksum)", "$writes", "$checksum");
    }

    /// <summary>Counts the transactions; of two files the one with more is newer.</summary>
    public long Writes { get; private set; }

    /// <inheritdoc cref="Store.Types"/>
    public IReadOnlyCollection<string> Types => types;

    /// <summary>Makes a missing file. Null if it is damaged.</summary>
    public static StoreFile? Open(string path)
    {
        // A pooled connection would keep a wiped file alive.
        var settings = new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 };
        var connection = new SqliteConnection(settings.ToString());
        try
        {
            connection.Open();
            return new StoreFile(connection);
        }
        catch (Exception error)
        {
            connection.Dispose();
            if (IsDamage(error, path)) return null;
            if (error is not SqliteException { SqliteErrorCode: var code }) throw;

            var why = code == Busy ? "is in use by another running game." : $"can't be opened: {error.Message}";
            throw new IOException($"{path} {why}", error);
        }
    }

    /// <summary>Renames a closed file, and returns its new name.</summary>
    public static string KeepAside(string path)
    {
        var aside = $"{path}.damaged-{DateTime.Now:yyyyMMdd-HHmmssfff}";
        File.Move(path, aside, overwrite: true);
        foreach (var side in sideFiles.Where(side => File.Exists(path + side))) File.Move(path + side, aside + side, overwrite: true);
        return aside;
    }

    public bool HoldsTheSameAs(StoreFile other) => Writes == other.Writes && checksum == other.checksum;

    /// <summary>Replaces a closed file in one step.</summary>
    public void CopyTo(string path)
    {
        var next = path + ".next";
        File.Delete(next);
        using (var copy = Prepare("VACUUM INTO $path", "$path")) Bind(copy, null, next).ExecuteNonQuery();
        foreach (var side in sideFiles) File.Delete(path + side);
        File.Move(next, path, overwrite: true);
    }

    public List<(long Owner, string Id, string Json)> Read(string type, long? owner)
    {
        using var command = connection.CreateCommand();
        command.CommandText = "SELECT owner, id, json FROM documents WHERE type = $type" + (owner is null ? "" : " AND owner = $owner");
        command.Parameters.AddWithValue("$type", type);
        if (owner is not null) command.Parameters.AddWithValue("$owner", owner);

        var documents = new List<(long, string, string)>();
        using var reader = command.ExecuteReader();
        while (reader.Read()) documents.Add((reader.GetInt64(0), reader.GetString(1), reader.GetString(2)));
        return documents;
    }

    /// <param name="difference">Of the changes, as <see cref="Difference"/> gives it.</param>
    public void Write(List<Change> changes, long difference, bool sync)
    {
        if (sync != syncs) Execute(sync ? "PRAGMA synchronous=FULL" : "PRAGMA synchronous=NORMAL");
        syncs = sync;

        using var transaction = connection.BeginTransaction();
        foreach (var (type, owner, id, _, json) in changes)
        {
            if (json is null) Bind(delete, transaction, type, owner, id).ExecuteNonQuery();
            else Bind(write, transaction, type, owner, id, json).ExecuteNonQuery();
        }
        Bind(seal, transaction, Writes + 1, checksum ^ difference).ExecuteNonQuery();
        transaction.Commit();
        checksum ^= difference;
        Writes++;
    }

    /// <summary>What the changes do to the checksum of any file that they are written to.</summary>
    public static long Difference(List<Change> changes)
    {
        var difference = 0L;
        foreach (var (type, owner, id, old, json) in changes)
        {
            if (old is not null) difference ^= Hash(type, owner, id, old);
            if (json is not null) difference ^= Hash(type, owner, id, json);
        }
        return difference;
    }

    /// <summary>Gives free space back to the disk, if that is most of the file.</summary>
    public bool TryShrink()
    {
        var (free, all) = ((long)Ask("PRAGMA freelist_count")!, (long)Ask("PRAGMA page_count")!);
        if (free < Math.Max(FewPages, all / 2)) return false;

        Execute("VACUUM; PRAGMA wal_checkpoint(TRUNCATE)");
        return true;
    }

    /// <summary>Limits the file's size, as a full disk would.</summary>
    public void Limit(int pages) => Execute($"PRAGMA max_page_count = {pages}");

    public void Dispose() => connection.Dispose();

    static bool IsDamage(Exception error, string path) => error switch
    {
        InvalidDataException or SqliteException { SqliteErrorCode: Error or Corrupt or Constraint or NotADatabase } => true,

        // SQLite takes a file whose header names an unknown format for read-only.
        SqliteException { SqliteErrorCode: ReadOnly } => File.ReadAllBytes(path).ElementAtOrDefault(FormatByte) > NewestFormat,
        _ => false,
    };

    static long Hash(string type, long owner, string id, string json) =>
        BitConverter.ToInt64(SHA256.HashData(Encoding.UTF8.GetBytes($"{type}\n{owner}\n{id}\n{json}")));

    static SqliteCommand Bind(SqliteCommand command, SqliteTransaction? transaction, params ReadOnlySpan<object> values)
    {
        command.Transaction = transaction;
        for (var i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i];
        return command;
    }

    /// <summary>A file that has never been sealed counts as the oldest there can be.</summary>
    void Verify()
    {
        using var command = Prepare("SELECT type, owner, id, json FROM documents");
        using var rows = command.ExecuteReader();
        while (rows.Read())
        {
            if ((rows[0], rows[1], rows[2], rows[3]) is not (string type, long owner, string id, string json))
                throw new InvalidDataException("A document is damaged");

            types.Add(type);
            checksum ^= Hash(type, owner, id, json);
        }

        if (Ask("SELECT checksum FROM seal") is not { } expected) return;
        if (!expected.Equals(checksum) || Ask("SELECT writes FROM seal") is not long writes)
            throw new InvalidDataException("The checksum differs");

        Writes = writes;
    }

    SqliteCommand Prepare(string text, params string[] parameters)
    {
        var command = connection.CreateCommand();
        command.CommandText = text;
        foreach (var name in parameters) command.Parameters.Add(new SqliteParameter { ParameterName = name });
        return command;
    }

    void Execute(string text)
    {
        using var command = Prepare(text);
        command.ExecuteNonQuery();
    }

    object? Ask(string text)
    {
        using var command = Prepare(text);
        return command.ExecuteScalar();
    }
}
