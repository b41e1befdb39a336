namespace Varnel.Ostrel.Server.Friends;

/// <param name="Vozi">What one yell brings.</param>
/// <param name="Days">How long it waits to be collected.</param>
public sealed record YellRules(int Vozi, int SendsADay, int CollectsADay, int Days);
