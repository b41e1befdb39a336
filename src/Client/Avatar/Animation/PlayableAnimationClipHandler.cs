namespace Varnel.Ostrel.Avatar;

/// <summary>One play of one clip: reports its events as time passes them, and loops or finishes it.</summary>
sealed class PlayableAnimationClipHandler(Clip clip, bool loop, Action? onFinish, Signal<ClipEvent> events, Signal<Clip> restarted)
{
    int nextEvent;
    bool playing = true;

    public ClipPose Pose { get; } = new(clip);

    /// <summary>The pose runs on while it fades, but reports nothing any more.</summary>
    public void Stop() => playing = false;

    public void UpdateFrame()
    {
        if (Pose.Paused) return;

        CheckEvent();
        if (!playing || Pose.Time < Pose.Length) return;

        if (loop)
        {
            nextEvent = 0;
            Pose.Time = 0;
            restarted.Raise(clip);
        }
        else
        {
            Pose.Paused = true;
            onFinish?.Invoke();
        }
    }

    /// <summary>A jump forward reports the events that it passes.</summary>
    public void SetNormalizeTime(float normalizeTime)
    {
        Pose.Time = Pose.Length * normalizeTime;
        CheckEvent();
    }

    void CheckEvent()
    {
        while (playing && nextEvent < clip.Events.Count && clip.Events[nextEvent].Time <= Pose.Time) events.Raise(clip.Events[nextEvent++]);
    }
}
