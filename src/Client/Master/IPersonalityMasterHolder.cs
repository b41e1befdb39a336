namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>Personalities go by the ids of perfumes.</summary>
public interface IPersonalityMasterHolder
{
    /// <summary>The clip that plays; empty when there is none.</summary>
    string GetAnimationPath(string personalityId, AnimationType animation);

    PersonalityConfig? CreateConfig(string personalityId);
}
