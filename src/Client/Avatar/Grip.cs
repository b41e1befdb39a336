namespace Varnel.Ostrel.Avatar;

/// <summary>A wrist for long things in the hand: it takes back most of the arm's turn, so that they don't tip behind the head.</summary>
public sealed class Grip : Component
{
    const float Steadiness = 0.95f;

    protected override void OnLate()
    {
        var turn = 0f;
        for (var bone = Node.Parent; bone is { Name: not AvorinDef.BoneDownBody }; bone = bone.Parent)
            turn += MathF.IEEERemainder(bone.Angles.Z, 360);
        if (Node.Above<Avorin>() != null) Node.Angles = new(0, 0, -Steadiness * turn);
    }
}
