namespace Varnel.Ostrel.Server.World;

/// <summary>What a script or a test can have happen to a call.</summary>
public enum Mishap
{
    None,
    Refused,

    /// <summary>The call is carried out, but the client never hears of it.</summary>
    ReplyLost,
}
