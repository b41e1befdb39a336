/*
 * Rebuilds the headers of a client call before it goes out. The five overrides cover unary and
 * streaming calls and differ only in their shape: each passes its context through ServerGrpcCall
 * and hands the result to the continuation. Where a request is at hand it goes along, so that its
 * size can decide on compression. The token is fetched anew for each call, so one replaced in
 * between is used by the next call.
 */
namespace Varnel.Ostrel.Net;

using global::Google.Protobuf;
using global::Grpc.Core;
using global::Grpc.Core.Interceptors;

/// <summary>Gives every call the player's token and an id of its own, in place of whatever headers it had.</summary>
sealed class Q7Interceptor(Func<string> accessToken) : Interceptor
{
    const string HeaderAuthorization = "Authorization";
    const string HeaderBearer = "Bearer ";
    const string RequestIdHeaderKey = "RequestId";

    /// <summary>Bytes from which on a request gets smaller by compression.</summary>
    const int WorthCompressing = 512;

    /// <summary>The path of the call that was begun last.</summary>
    public string LastCall { get; private set; } = "";

    public override TResponse BlockingUnaryCall<TRequest, TResponse>(
        TRequest request, ClientInterceptorContext<TRequest, TResponse> context,
        BlockingUnaryCallContinuation<TRequest, TResponse> continuation) =>
        continuation(request, ServerGrpcCall(context, request));

    public override AsyncUnaryCall<TResponse> AsyncUnaryCall<TRequest, TResponse>(
        TRequest request, ClientInterceptorContext<TRequest, TResponse> context,
        AsyncUnaryCallContinuation<TRequest, TResponse> continuation) =>
        continuation(request, ServerGrpcCall(context, request));

    public override AsyncServerStreamingCall<TResponse> AsyncServerStreamingCall<TRequest, TResponse>(
        TRequest request, ClientInterceptorContext<TRequest, TResponse> context,
        AsyncServerStreamingCallContinuation<TRequest, TResponse> continuation) =>
        continuation(request, ServerGrpcCall(context, request));

    /// <summary>
    /// The messages come later through the stream, so there is no size to judge and compression
    /// isn't asked for.
    /// </summary>
    public override AsyncClientStreamingCall<TRequest, TResponse> AsyncClientStreamingCall<TRequest, TResponse>(
        ClientInterceptorContext<TRequest, TResponse> context, AsyncClientStreamingCallContinuation<TRequest, TResponse> continuation) =>
        continuation(ServerGrpcCall(context));

    public override AsyncDuplexStreamingCall<TRequest, TResponse> AsyncDuplexStreamingCall<TRequest, TResponse>(
        ClientInterceptorContext<TRequest, TResponse> context, AsyncDuplexStreamingCallContinuation<TRequest, TResponse> continuation) =>
        continuation(ServerGrpcCall(context));

    ClientInterceptorContext<TRequest, TResponse> ServerGrpcCall<TRequest, TResponse>(
        ClientInterceptorContext<TRequest, TResponse> context, TRequest? request = null)
        where TRequest : class where TResponse : class
    {
        // Overwritten at the start of each call, so with overlapping calls it names the later one,
        // in the form /service/method.
        LastCall = context.Method.FullName;
        var headers = new Metadata
        {
            { HeaderAuthorization, HeaderBearer + accessToken() },
            { RequestIdHeaderKey, Guid.NewGuid().ToString() },
        };
        // Tells the library to compress; it doesn't send this one.
        if (request is IMessage message && message.CalculateSize() >= WorthCompressing)
            headers.Add("grpc-internal-encoding-request", "gzip");
        // WithHeaders swaps only the headers; the deadline and cancellation in the caller's
        // options stay. A request of 511 bytes goes without the compression header, one of 512
        // with it.
        return new(context.Method, context.Host, context.Options.WithHeaders(headers));
    }
}
