namespace Varnel.Ostrel.Server.Tutorial;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Which guides a player has seen, and which of the later ones may begin.</summary>
public sealed class TutorialState : Document
{
    /// <summary>The flags of the guide that every new player is led through.</summary>
    static readonly TutorialFlag[] first = [.. Enum.GetValues<TutorialFlag>().Where(flag => flag >= TutorialFlag.FirstTutorialFashionPreset)];

    public HashSet<TutorialFlag> Done { get; set; } = [];
    public HashSet<TutorialFlag> MayStart { get; set; } = [];

    public void SkipFirst() => Done.UnionWith(first);
}
