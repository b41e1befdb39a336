namespace Engine;

/// <summary>Tracks and markers that any number of timelines can play.</summary>
public sealed class TimelineAsset : Thing
{
    [FromTemplate] Track[] tracks = [];
    [FromTemplate] Marker[] markers = [];

    public TimelineAsset() { }

    internal TimelineAsset(Track[] tracks, params Marker[] markers)
    {
        this.tracks = tracks;
        this.markers = markers;
    }

    internal Track[] Tracks => tracks;
    internal Marker[] Markers => markers;
}
