namespace Varnel.Ostrel;

using Grpc.Core;

/// <summary>
/// The way to call the server. By default the loading indicator shows meanwhile and a failure is shown to the player at once.
/// <code>var reply = await network.CallAsync(to => new Notice.NoticeClient(to).RemoveAsync(request));</code>
/// A call site that is still busy, or was 0.2 s ago, is dropped as a second tap; <c>repeatable</c> lets it through.
/// A lost connection leads to the title, unless a screen has asked for <see cref="INetworkHandler.StayOnLostConnection"/>.
/// </summary>
public static class NetworkCalls
{
    /// <summary>
    /// The reply. A failure throws <see cref="GrpcClientException"/>, which ends an unawaited flow without a second message.
    /// </summary>
    public static async Task<TRes> CallAsync<TRes>(
        this INetworkHandler network, Func<CallInvoker, AsyncUnaryCall<TRes>> call,
        bool useConnecting = true, NetworkErrorNotifyRule notifyRule = NetworkErrorNotifyRule.OpenTiming, bool repeatable = false)
        where TRes : class
    {
        var (reply, error) = await Start(network, call, useConnecting, notifyRule, repeatable);
        return reply ?? throw error!;
    }

    /// <summary>The reply, or null if the call failed or was dropped.</summary>
    public static async Task<TRes?> TryCallAsync<TRes>(
        this INetworkHandler network, Func<CallInvoker, AsyncUnaryCall<TRes>> call,
        bool useConnecting = true, NetworkErrorNotifyRule notifyRule = NetworkErrorNotifyRule.OpenTiming, bool repeatable = false)
        where TRes : class =>
        (await Start(network, call, useConnecting, notifyRule, repeatable)).Result;

    // The guard is off only while the call joins the queue, not while it is awaited.
    static Task<NetworkTaskResult<TRes>> Start<TRes>(
        INetworkHandler network, Func<CallInvoker, AsyncUnaryCall<TRes>> call,
        bool useConnecting, NetworkErrorNotifyRule notifyRule, bool repeatable)
        where TRes : class
    {
        using var unguarded = repeatable ? NetworkHandler.NotCheckDuplicateTemporarily() : null;
        return network.AsyncUnaryCallTask(call, useConnecting, notifyRule);
    }
}
