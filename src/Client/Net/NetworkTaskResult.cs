namespace Varnel.Ostrel;

/// <summary>The outcome of a server call: one of the two is set.</summary>
public sealed record NetworkTaskResult<TRes>(TRes? Result, GrpcClientException? Error) where TRes : class;
