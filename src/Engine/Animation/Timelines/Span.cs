namespace Engine;

/// <summary>A section of a track, with the clip, sound or action that plays in it.</summary>
public sealed class Span
{
    string name = "";
    double length;

    /// <summary>Defaults to that of its clip.</summary>
    [FromTemplate] public string Name { get => name != "" ? name : Clip?.Name ?? ""; internal set => name = value; }

    [FromTemplate] public double Start { get; internal set; }

    /// <summary>Defaults to the length of its clip or sound.</summary>
    [FromTemplate]
    public double Length
    {
        get => length > 0 ? length : Math.Max(Clip?.Length ?? 0, Sound?.Length ?? 0);
        internal set => length = value;
    }

    [FromTemplate] public Clip? Clip { get; internal set; }

    /// <summary>The clip repeats, with its events, until the span ends. Otherwise it holds its last frame.</summary>
    [FromTemplate] public bool Loop { get; internal set; }

    [FromTemplate] public AudioClip? Sound { get; set; }
    [FromTemplate] public SpanAction? Action { get; internal set; }

    internal double End => Start + Length;

    /// <summary>The playhead is inside the span, and the entry has been reported.</summary>
    internal bool Entered { get; private set; }

    /// <summary>How often the clip begins within the span.</summary>
    internal int Passes => Loop && Clip is { Length: > 0 } clip ? Math.Max(1, (int)Math.Ceiling(Length / clip.Length - 1e-9)) : 1;

    Voice? voice;

    /// <summary>Where the clip stands at a time of the timeline.</summary>
    internal double ClipTime(double at)
    {
        var since = Math.Min(at - Start, Length);
        var pass = Passes == 1 ? 0 : Math.Min((int)(since / Clip!.Length), Passes - 1);
        return Math.Min(since - pass * Clip!.Length, Clip.Length);
    }

    internal void Enter(double at, AudioSource? through)
    {
        Entered = true;
        if (Sound.Live() is { } sound && at - Start < sound.Length)
            voice = Audio.Play(sound, through?.Output, (int)((at - Start) * sound.Rate), false, through?.Volume ?? 1);
    }

    internal void Leave()
    {
        Entered = false;
        voice?.Stop();
        voice = null;
    }

    internal Span Copy()
    {
        var copy = new Span { name = name, length = length, Start = Start, Clip = Clip, Loop = Loop, Sound = Sound };
        if (Action == null) return copy;

        copy.Action = Fields.CopyOf(Action);
        copy.Action.Span = copy;
        return copy;
    }
}
