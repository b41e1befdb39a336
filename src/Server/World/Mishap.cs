namespace Varnel.Ostrel.Server.World;

/// <summary>A failure that a script or a test can inject into a call.</summary>
public enum Mishap
{
    None,
    Refused,

    /// <summary>The call is carried out, but its reply is lost.</summary>
    ReplyLost,
}
