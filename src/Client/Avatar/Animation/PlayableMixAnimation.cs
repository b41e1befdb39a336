namespace Varnel.Ostrel.Avatar;

/// <summary>One layer of a <see cref="PlayableAnimation"/>: the newest clip, faded in over whatever showed before.</summary>
sealed class PlayableMixAnimation
{
    const int OldInput = 0, CurrentInput = 1;

    PlayableAnimationClipHandler? current;

    /// <summary>Holds the newest clip, and below it the fade before: that may have been cut short, and the limbs mustn't jump.</summary>
    MixPose? fade;

    /// <summary>Seconds; 0 while no crossfade runs.</summary>
    float blendTime;

    public MixPose Mixer { get; } = new();
    public Signal<ClipEvent> Events { get; } = new();
    public Signal<Clip> Restarted { get; } = new();
    public string CurrentAnimation => current?.Pose.Clip.Name ?? "";

    public void Play(Clip clip, float blendTime, bool loop, Action? onFinish)
    {
        current?.Stop();
        current = new(clip, loop, onFinish, Events, Restarted);
        var old = fade;
        fade = new();
        fade.Connect(OldInput, old);
        fade.Connect(CurrentInput, current.Pose);
        Mixer.Connect(0, fade);
        Mixer.Weigh(0, 1);
        this.blendTime = blendTime;
        UpdateWeight();
    }

    public void UpdateFrame()
    {
        // The weight comes first: a clip that loops sets its time back.
        UpdateWeight();
        if (!Mixer.Paused) current?.UpdateFrame();
    }

    public void SetNormalizeTime(float normalizeTime)
    {
        current?.SetNormalizeTime(normalizeTime);
        UpdateWeight();
    }

    /// <summary>By the new clip's own time. One that is shorter than the fade has come in fully by its end.</summary>
    void UpdateWeight()
    {
        if (current == null || fade == null) return;

        if (current.Pose.Time >= Math.Min(blendTime, current.Pose.Length)) blendTime = 0;
        var weight = blendTime > 0 ? (float)current.Pose.Time / blendTime : 1;
        fade.Weigh(CurrentInput, weight);
        fade.Weigh(OldInput, 1 - weight);
        if (weight >= 1) fade.Connect(OldInput, null);
    }
}
