namespace Engine;

/// <summary>Plays one clip and holds its last frame.</summary>
public sealed class ClipPose(Clip clip) : Pose
{
    public Clip Clip => clip;

    /// <summary>Counts on past the <see cref="Length"/>.</summary>
    public double Time { get; set; }
    public double Length => clip.Length;

    private protected override void Move(double seconds) => Time += seconds;

    internal override void Sample(Puppet puppet, PoseValues into) => puppet.Sample(clip, Math.Min(Time, clip.Length), into);
}
