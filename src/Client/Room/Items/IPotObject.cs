namespace Varnel.Ostrel.Room;

using System.Diagnostics.CodeAnalysis;
using Varnel.Ostrel.Proto;

/// <summary>An item that is placed in a room.</summary>
public interface IPotObject
{
    Node Node { get; }
    string ItemId { get; }
    ItemType ItemType { get; }
    int SortOrder { get; }

    /// <summary>Avatars can play with it: it carries a timeline for them.</summary>
    bool IsTimelineObject();

    bool TryGetTimelineObject([NotNullWhen(true)] out TimelineService? service);

    bool TryGetTimelineObjectParameter([NotNullWhen(true)] out TimelineServiceParameter? param);
}
