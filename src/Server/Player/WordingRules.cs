namespace Varnel.Ostrel.Server.Player;

using Varnel.Ostrel.Server.World;

/// <param name="Unsuitable">What no name, profile or photo's comment may contain, in either case of letters.</param>
public sealed record WordingRules(List<string> Unsuitable)
{
    public bool Allows(string text) => !Unsuitable.Exists(word => text.Contains(word, StringComparison.OrdinalIgnoreCase));

    public void Check(params string[] texts)
    {
        if (!texts.All(Allows)) throw new Refusal("不適切な文言が含まれています");
    }
}
