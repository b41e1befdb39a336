namespace Varnel.Ostrel.Server.World;

/// <summary>How many waterings bring a fruit.</summary>
public sealed record TreeRules(int Waterings);
