namespace Engine;

using System.Collections.Concurrent;
using System.Security;
using Tmds.DBus.Protocol;

/// <summary>What shows notifications on Linux desktops. All talk with it runs outside the loop, so no frame ever waits for the bus.</summary>
sealed class NoticeService(string id, string program) : IDisposable
{
    const string Service = "org.freedesktop.Notifications", Place = "/org/freedesktop/Notifications";

    static readonly string[] clickable = ["default", ""];

    readonly ConcurrentDictionary<uint, Action> clicks = [];
    VariantValue? icon;
    Task searching = Task.CompletedTask;

    /// <summary>Null as long as no service has answered.</summary>
    volatile Line? line;

    sealed record Line(DBusConnection Bus, bool TakesMarkup);

    /// <summary>Notices carry the window's icon, as the desktop knows none of a program that isn't installed.</summary>
    public void SetIcon(int width, int height, byte[] rgba) =>
        icon = VariantValue.Struct(width, height, width * 4, true, 8, 4, VariantValue.Array(rgba));

    /// <summary>Finds out whether a service runs, or starts when asked. Call it when the player turns away, well before the first notice.</summary>
    public void Search()
    {
        if (searching.IsCompleted) searching = Task.Run(SearchAsync);
    }

    public bool TryShow(string title, string text, Action clicked)
    {
        if (line is not { } open)
        {
            Search();
            return false;
        }

        Task.Run(() => ShowAsync(open, title, open.TakesMarkup ? SecurityElement.Escape(text) : text, clicked));
        return true;
    }

    public void Dispose() => line?.Bus.Dispose();

    async Task SearchAsync()
    {
        if (Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") is not { Length: > 0 } address) return;

        var bus = line?.Bus ?? new DBusConnection(address);
        try
        {
            if (line is null) await ConnectAsync(bus);
            var abilities = await bus.CallMethodAsync(
                Write(bus, "GetCapabilities"), static (message, _) => message.GetBodyReader().ReadArrayOfString());
            line = new(bus, abilities.Contains("body-markup"));
        }
        catch (Exception failure) when (failure is DBusExceptionBase or ObjectDisposedException)
        {
            Lose(bus, failure);
        }
    }

    async Task ConnectAsync(DBusConnection bus)
    {
        await bus.ConnectAsync();
        await ListenAsync("ActionInvoked", notice =>
        {
            if (clicks.TryRemove(notice, out var clicked)) Loop.Post(clicked);
        });
        await ListenAsync("NotificationClosed", notice => clicks.TryRemove(notice, out _));

        async Task ListenAsync(string signal, Action<uint> heard) => await bus.WatchSignalAsync(
            Service, Place, Service, signal, static (message, _) => message.GetBodyReader().ReadUInt32(),
            (Notification<uint> told) => heard(told.Value), ObserverFlags.None, emitOnCapturedContext: false);
    }

    async Task ShowAsync(Line open, string title, string body, Action clicked)
    {
        try
        {
            // The reply is read before any later signal, so no click comes too early.
            await open.Bus.CallMethodAsync(
                Write(open.Bus, "Notify", title, body), (message, _) => clicks[message.GetBodyReader().ReadUInt32()] = clicked);
        }
        catch (Exception failure) when (failure is DBusExceptionBase or ObjectDisposedException)
        {
            Lose(open.Bus, failure);
        }
    }

    MessageBuffer Write(DBusConnection bus, string method, string title, string body)
    {
        const int asLongAsUsual = -1;
        var hints = new Dictionary<string, VariantValue> { ["desktop-entry"] = id };
        if (icon is { } picture) hints["image-data"] = picture;

        using var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, method, "susssasa{sv}i");
        writer.WriteString(program);
        writer.WriteUInt32(0);
        writer.WriteString(id);
        writer.WriteString(title);
        writer.WriteString(body);
        writer.WriteArray(clickable);
        writer.WriteDictionary(hints);
        writer.WriteInt32(asLongAsUsual);
        return writer.CreateMessage();
    }

    static MessageBuffer Write(DBusConnection bus, string method)
    {
        using var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, method);
        return writer.CreateMessage();
    }

    /// <summary>The next search begins afresh.</summary>
    void Lose(DBusConnection bus, Exception failure)
    {
        line = null;
        bus.Dispose();
        clicks.Clear();
        Log.Note($"The desktop shows no notifications: {failure.Message}");
    }
}
