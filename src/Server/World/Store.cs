/*
 * Stores each document as a row of JSON text keyed by type, owner and id, over one connection that
 * holds the file for as long as the store lives. The public Open goes through the private one and
 * the constructor, which sets the connection up and checks the file; if that finds damage, the
 * file is moved away and an empty one begun. Write then reuses two prepared commands within a
 * transaction, while Read builds its query per call.
 */
namespace Varnel.Ostrel.Server.World;

using Microsoft.Data.Sqlite;

/// <summary>Keeps documents in one SQLite table. Nothing else in the server speaks SQL.</summary>
public sealed class Store : IDisposable
{
    /// <summary>The code of the refusal when the disk takes no more.</summary>
    public const string FullCode = "StoreFull";

    const int Full = 13, Corrupt = 11, NotADatabase = 26, Busy = 5;

    readonly SqliteConnection connection;
    readonly SqliteCommand write, delete;
    bool syncs = true;

    Store(SqliteConnection connection)
    {
        this.connection = connection;
        // Exclusive locking is set before the file is first used in WAL mode, so SQLite keeps the
        // WAL index in its own memory and other processes stay locked out.
        Execute("PRAGMA locking_mode=EXCLUSIVE; PRAGMA journal_mode=WAL; PRAGMA synchronous=FULL");
        Execute("CREATE TABLE IF NOT EXISTS documents (type TEXT, owner INTEGER, id TEXT, json TEXT, PRIMARY KEY (type, owner, id)) WITHOUT ROWID");
        // The check answers "ok" or describes the first problem. Throwing with Corrupt sends such
        // a file down the same path in Open as damage that SQLite reports itself.
        if (Ask("PRAGMA quick_check(1)") is not "ok") throw new SqliteException("quick_check", Corrupt);

        // Replacing relies on the table's primary key: a row with the same type, owner and id
        // gives way to the new one.
        write = Prepare("INSERT OR REPLACE INTO documents VALUES ($type, $owner, $id, $json)", "$type", "$owner", "$id", "$json");
        delete = Prepare("DELETE FROM documents WHERE type = $type AND owner = $owner AND id = $id", "$type", "$owner", "$id");
    }

    /// <summary>Opens the store; a damaged file is kept aside under the name that <paramref name="damaged"/> tells.</summary>
    public static Store Open(string path, out string? damaged)
    {
        damaged = null;
        try
        {
            return Open(path);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NotADatabase)
        {
            // The failed attempt has already disposed its connection, so the file can be renamed.
            // Opening the path again then creates an empty database.
            damaged = KeepAside(path);
            return Open(path);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Busy)
        {
            throw new IOException($"{path} is in use by another running game.", error);
        }
    }

    public List<(long Owner, string Id, string Json)> Read(string type, long? owner)
    {
        using var command = connection.CreateCommand();
        // A null owner reads the type's documents of all owners.
        command.CommandText = "SELECT owner, id, json FROM documents WHERE type = $type" + (owner is null ? "" : " AND owner = $owner");
        command.Parameters.AddWithValue("$type", type);
        if (owner is not null) command.Parameters.AddWithValue("$owner", owner);

        var documents = new List<(long, string, string)>();
        using var reader = command.ExecuteReader();
        while (reader.Read()) documents.Add((reader.GetInt64(0), reader.GetString(1), reader.GetString(2)));
        return documents;
    }

    /// <summary>Writes all changes or none; one without text deletes.</summary>
    /// <param name="sync">Without it a power cut may undo these changes as a whole, until a later write has synced.</param>
    public void Write(IEnumerable<(string Type, long Owner, string Id, string? Json)> changes, bool sync = true)
    {
        // SQLite refuses to change this setting inside a transaction, so it comes before
        // BeginTransaction. In WAL mode, NORMAL leaves out the sync at each commit.
        if (sync != syncs) Execute(sync ? "PRAGMA synchronous=FULL" : "PRAGMA synchronous=NORMAL");
        syncs = sync;
        try
        {
            // If a command throws, leaving the block disposes the uncommitted transaction, which
            // rolls back the changes made so far.
            using var transaction = connection.BeginTransaction();
            foreach (var (type, owner, id, json) in changes)
            {
                var command = json is null ? delete : write;
                // The commands outlive a single write, so each must be given the current
                // transaction; the library refuses to execute one that lacks it.
                command.Transaction = transaction;
                command.Parameters["$type"].Value = type;
                command.Parameters["$owner"].Value = owner;
                command.Parameters["$id"].Value = id;
                // The delete command has no $json parameter, and looking it up there would throw.
                if (json is not null) command.Parameters["$json"].Value = json;
                command.ExecuteNonQuery();
            }
            transaction.Commit();
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Full)
        {
            throw new Refusal("空き容量が足りないため保存できませんでした。\n空きを作ってからもう一度お試しください。", FullCode);
        }
    }

    /// <summary>Limits the file's size, as a full disk would.</summary>
    internal void Limit(int pages) => Execute($"PRAGMA max_page_count = {pages}");

    public void Dispose() => connection.Dispose();

    static Store Open(string path)
    {
        // A pooled connection would keep a wiped file alive.
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());
        try
        {
            connection.Open();
            return new Store(connection);
        }
        catch
        {
            // Releases the file before the error reaches the caller, who may want to move it.
            connection.Dispose();
            throw;
        }
    }

    static string KeepAside(string path)
    {
        var aside = $"{path}.damaged-{DateTime.Now:yyyyMMdd-HHmmss}";
        File.Move(path, aside, overwrite: true);
        // The WAL can hold commits that haven't reached the main file, so it goes along under the
        // matching name; left behind, it would lie beside the new database.
        foreach (var part in new[] { "-wal", "-shm" })
        {
            if (File.Exists(path + part)) File.Move(path + part, aside + part, overwrite: true);
        }
        return aside;
    }

    SqliteCommand Prepare(string text, params string[] parameters)
    {
        var command = connection.CreateCommand();
        command.CommandText = text;
        // The parameters have no values yet; Write sets them before each execution.
        foreach (var name in parameters) command.Parameters.Add(new SqliteParameter { ParameterName = name });
        return command;
    }

    void Execute(string text)
    {
        using var command = connection.CreateCommand();
        command.CommandText = text;
        command.ExecuteNonQuery();
    }

    object? Ask(string text)
    {
        using var command = connection.CreateCommand();
        command.CommandText = text;
        // Gives the first column of the first row, or null if there are no rows.
        return command.ExecuteScalar();
    }
}
