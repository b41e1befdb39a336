namespace Engine;

using System.Text;

/// <summary>Messages that wait for their time. They outlive the program, but nothing shows while it doesn't run.</summary>
public static class Notifications
{
    static List<Notification>? pending;
    static int lastId;
    static bool changed;

    /// <summary>A message's time has come, and the desktop hasn't shown it: the player looks on.</summary>
    public static Signal<Notification> Due { get; } = new();

    /// <summary>The player has clicked on one that the desktop has shown.</summary>
    public static Signal<Notification> Clicked { get; } = new();

    /// <summary>In the order scheduled.</summary>
    public static IReadOnlyList<Notification> Pending => All;

    static List<Notification> All => pending ??= Load();
    static string FilePath => Path.Combine(Files.Data, "notifications.json");
    internal static DateTime Now => Time.UtcNow;

    /// <summary>Keeps the message and gives it its id.</summary>
    public static Notification Schedule(Notification message)
    {
        changed = true;
        All.Add(message with { Id = ++lastId });
        return All[^1];
    }

    /// <summary>Puts the message in the place of the waiting one with the same id.</summary>
    public static void Change(Notification message)
    {
        var at = All.FindIndex(other => other.Id == message.Id);
        if (at < 0) return;

        All[at] = message;
        changed = true;
    }

    public static void Cancel(int id) => changed |= All.RemoveAll(message => message.Id == id) > 0;

    internal static void Step()
    {
        var now = Now;
        while (Next(now) is { } message)
        {
            Cancel(message.Id);
            Show(message);
        }
        Save();
    }

    /// <summary>Apart from <see cref="Step"/>, which would make the callback's object in every frame.</summary>
    static void Show(Notification message)
    {
        if (!DesktopNotices.TryShow(message.Title, message.Text, () => Clicked.Raise(message))) Due.Raise(message);
    }

    /// <summary>Once a frame at most, since features often cancel and schedule several at once.</summary>
    static void Save()
    {
        if (!changed) return;

        changed = false;
        try
        {
            Disk.Replace(FilePath, Encoding.UTF8.GetBytes(Json.Write(All)));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Notifications won't outlast this run: {failure.Message}");
        }
    }

    internal static void End()
    {
        Save();
        Due.Clear();
        Clicked.Clear();
    }

    internal static void Forget()
    {
        pending = null;
        changed = false;
    }

    static Notification? Next(DateTime now)
    {
        foreach (var message in All)
        {
            if (message.Time <= now) return message;
        }
        return null;
    }

    /// <summary>Notifications that came due while the program wasn't running are dropped.</summary>
    static List<Notification> Load()
    {
        if (!File.Exists(FilePath)) return [];

        try
        {
            if (Json.Read<List<Notification>>(File.ReadAllText(FilePath)) is { } known)
            {
                lastId = known.Select(message => message.Id).Append(lastId).Max();
                return known.FindAll(message => message.Time > Now);
            }
            Disk.SetAside(FilePath, "It isn't a list of notifications.");
            changed = true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // They are read in the first frame, which would end the program at each start.
            Log.Error($"The notifications are lost: {failure.Message}");
        }
        return [];
    }
}
