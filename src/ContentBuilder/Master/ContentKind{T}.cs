using Google.Protobuf;
using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master;

/// <summary>
/// One kind of content: where its files lie, their message, their checks and what is derived from them. The builder finds every
/// subclass by itself, and the server reads the entries as <c>Content.All&lt;T&gt;()</c>. Each message has one kind.
/// </summary>
/// <param name="pattern">Such as "looks/*.json" or "gachas/*/gacha.json". The star is the entry's name.</param>
/// <param name="others">Fields of the files that aren't the message's.</param>
abstract class ContentKind<T>(string pattern, params string[] others) : ContentKind where T : IMessage<T>, new()
{
    const string ScheduleField = "schedule";

    List<MessageFile<T>>? files;

    public override Type Message => typeof(T);

    public IReadOnlyList<MessageFile<T>> Read(Sources sources)
    {
        if (files is not null) return files;

        files = [];
        foreach (var (name, path) in sources.Find(pattern))
            sources.Try(() =>
            {
                var file = new MessageFile<T>(path, [ScheduleField, .. others]) { Name = name };
                Complete(file, sources);
                files.Add(file);
            });
        return files;
    }

    public override EntryList Build(Sources sources)
    {
        var list = new EntryList();
        foreach (var file in Read(sources))
            sources.Try(() =>
            {
                sources.Faults.AddRange([.. References.Resolve(file, sources), .. Faults(file, sources)]);
                list.Entries.Add(new Entry { Name = file.Name, Schedule = ScheduleOf(file), Message = file.Message.ToByteString() });
            });
        Publish([.. Read(sources).Select(file => file.Message)], sources);
        return list;
    }

    /// <summary>Fills in what follows from the entry's name and from other content, before any other kind sees the entry.</summary>
    protected virtual void Complete(MessageFile<T> file, Sources sources)
    {
    }

    /// <summary>What is wrong, besides pictures, pages and item ids, which are checked for all kinds.</summary>
    protected virtual IEnumerable<ContentException> Faults(MessageFile<T> file, Sources sources) => [];

    /// <summary>Adds to the tables that clients get: <see cref="Sources.Table{T}"/>.</summary>
    protected virtual void Publish(IReadOnlyList<T> entries, Sources sources)
    {
    }

    static Schedule? ScheduleOf(MessageFile<T> file)
    {
        var schedule = file.Other<Schedule>(ScheduleField);
        if (schedule is not null && Kinds.CalendarKind.FaultOf(schedule) is { } fault) throw file.Fault(ScheduleField, fault);
        return schedule;
    }
}
