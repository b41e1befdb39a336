namespace Varnel.Ostrel.Avatar;

/// <summary>Pushes the tips of spring bones.</summary>
public abstract class ForceProvider : Component
{
    public virtual Vector3 GetForceOnBone(SpringBone bone) => default;
}
