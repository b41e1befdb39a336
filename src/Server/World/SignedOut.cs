namespace Varnel.Ostrel.Server.World;

/// <summary>The call's token is missing, old or unknown; the client gets itself a new one and repeats the call.</summary>
public sealed class SignedOut : Exception;
