namespace Engine;

/// <summary>In the order in which cues of the same moment come: what ends there before what begins.</summary>
enum CueKind { LastEvent, Leave, Marker, Enter, Event }
