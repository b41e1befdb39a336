namespace Varnel.Ostrel;

/// <summary>A sound that goes with something else, such as a clip. The default value is none.</summary>
public readonly record struct SoundParam(string name, SoundGroup group, bool loop)
{
    public bool IsValid => name is not null;
}
