namespace Varnel.Ostrel.Server.World;

using Microsoft.Data.Sqlite;

/// <summary>Keeps all documents in two checked files. At the start, a damaged, missing or older one is made anew from the other.</summary>
public sealed class Store : IDisposable
{
    /// <summary>The code of the refusal when the disk takes no more.</summary>
    public const string FullCode = "StoreFull";

    readonly StoreFile main;
    StoreFile? copy;

    public Store(string path, Action<string> log)
    {
        Log = log;
        var copyPath = Path.ChangeExtension(path, ".copy.db");
        var existed = File.Exists(path);
        var first = StoreFile.Open(path);
        try
        {
            copy = OpenCopy(copyPath, isNeeded: first is null or { Writes: 0 }, out var copyKeptAs);
            if (first is null || first.Writes < copy?.Writes)
            {
                first?.Dispose();
                Damage = new(Restored: copy?.Writes > 0, KeptAs: existed ? StoreFile.KeepAside(path) : null);
                copy?.CopyTo(path);
                first = StoreFile.Open(path) ?? throw new IOException($"{path} can't be made anew.");
            }
            else if (!existed && copyKeptAs is not null) Damage = new(Restored: false, copyKeptAs);
        }
        catch
        {
            first?.Dispose();
            copy?.Dispose();
            throw;
        }

        main = first;
        if (Damage is not null) log($"Opening {path} failed: {Damage}");
        if (TryShrink() || copy?.HoldsTheSameAs(main) != true) RenewCopy(copyPath);
    }

    public StoreDamage? Damage { get; }

    internal Action<string> Log { get; }

    /// <summary>The types of the documents that were there at the start.</summary>
    public IReadOnlyCollection<string> Types => main.Types;

    public List<(long Owner, string Id, string Json)> Read(string type, long? owner) => main.Read(type, owner);

    /// <summary>Writes all changes or none.</summary>
    /// <param name="sync">Without it a power cut may undo these changes as a whole, until a later write has synced.</param>
    public void Write(List<Change> changes, bool sync = true)
    {
        var difference = StoreFile.Difference(changes);
        try
        {
            main.Write(changes, difference, sync);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is StoreFile.Full)
        {
            throw new Refusal("空き容量が足りないため保存できませんでした。\n空きを作ってからもう一度お試しください。", FullCode);
        }
        WithCopy(() => copy?.Write(changes, difference, sync: false));
    }

    /// <summary>Limits the file's size, as a full disk would.</summary>
    internal void Limit(int pages) => main.Limit(pages);

    public void Dispose()
    {
        main.Dispose();
        copy?.Dispose();
    }

    /// <param name="isNeeded">The world may have nothing else. Otherwise the game can do without a copy that can't be opened.</param>
    StoreFile? OpenCopy(string path, bool isNeeded, out string? keptAs)
    {
        keptAs = null;
        if (!File.Exists(path)) return null;

        var problem = "it is damaged";
        try
        {
            if (StoreFile.Open(path) is { } whole) return whole;
        }
        catch (Exception error) when (!isNeeded && IsOfFile(error))
        {
            problem = error.Message;
        }

        try
        {
            keptAs = StoreFile.KeepAside(path);
        }
        catch (Exception error) when (!isNeeded && IsOfFile(error))
        {
            problem += $"; {error.Message}";
        }
        Log($"Opening {path} failed, and it was kept as {keptAs ?? path}: {problem}");
        return null;
    }

    /// <summary>After something huge has gone, the file would keep its size for ever.</summary>
    bool TryShrink()
    {
        try
        {
            return main.TryShrink();
        }
        catch (SqliteException error)
        {
            Log($"Shrinking the world's file failed: {error.Message}");
            return false;
        }
    }

    static bool IsOfFile(Exception error) => error is SqliteException or IOException or UnauthorizedAccessException;

    void RenewCopy(string path) => WithCopy(() =>
    {
        copy?.Dispose();
        main.CopyTo(path);
        copy = StoreFile.Open(path);
    });

    /// <summary>The game goes on without a copy that can't be written; the next start renews it.</summary>
    void WithCopy(Action work)
    {
        try
        {
            work();
        }
        catch (Exception error) when (IsOfFile(error))
        {
            Log($"Writing the world's second copy failed: {error.Message}");
            copy?.Dispose();
            copy = null;
        }
    }
}
