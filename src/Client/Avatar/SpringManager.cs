namespace Varnel.Ostrel.Avatar;

/// <summary>Lets the hanging parts of an item swing with whatever carries them.</summary>
public sealed class SpringManager : Component
{
    /// <summary>From the rest pose, 0, to the simulated one, 1. At 0 nothing is simulated.</summary>
    [FromTemplate] public float dynamicRatio = 1;
    [FromTemplate] List<SpringBone> springBones = [];

    ForceProvider[] forceProviders = [];

    public void ResetBoneParams()
    {
        foreach (var bone in springBones) bone.Live()?.ResetParams();
    }

    public Vector3 getForcesVector(SpringBone bone)
    {
        var sum = Vector3.Zero;
        foreach (var provider in forceProviders)
            if (provider.Live() is { Enabled: true, Node.Running: true }) sum += provider.GetForceOnBone(bone);
        return sum;
    }

    protected override void OnStart() => forceProviders = [.. Scenes.Roots.SelectMany(root => root.Below<ForceProvider>(sleeping: true))];

    protected override void OnLate()
    {
        if (dynamicRatio == 0) return;

        foreach (var bone in springBones)
            if (bone.Live() != null && dynamicRatio > bone.threshold) bone.UpdateSpring(getForcesVector(bone));
    }

    public override int LateOrder => 10;
}
