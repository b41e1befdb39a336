namespace Varnel.Ostrel.Server.Tutorial;

using Varnel.Ostrel.Proto;

/// <summary>What new players choose from. The perfumes on offer are those of the looks.</summary>
/// <param name="First">For the first avatar, which takes hair, face and clothes each from any of them.</param>
/// <param name="Rooms">Names of layouts, each with a bed and a tree of its own.</param>
/// <param name="BedtimePresent">What the care brings that ends the first guidance.</param>
public sealed record CreationRules(
    IReadOnlyList<CreationRules.Preset> First, IReadOnlyList<CreationRules.Preset> Second, IReadOnlyList<string> Rooms,
    IReadOnlyList<Reward> BedtimePresent)
{
    /// <param name="Picture">Shows the look's hair.</param>
    public sealed record Preset(string Look, string Picture);
}
