namespace Varnel.Ostrel;

/// <summary>The outcome of a server call: one of the two is set.</summary>
public sealed record NetworkTaskResult<TRes>(TRes? Result, GrpcClientException? Error) where TRes : class
{
    /// <summary>The player has been told and goes to the title, so that callbacks have nothing left to do.</summary>
    internal bool Settled { get; init; }
}
