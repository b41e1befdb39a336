namespace Varnel.Ostrel;

/// <summary>A token and the server's time at which it ends, 0 for none.</summary>
public readonly record struct UserToken(string Token, long ExpireAt);
