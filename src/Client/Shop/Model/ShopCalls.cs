namespace Varnel.Ostrel.Shop;

using Grpc.Core;

/// <summary>How the shop's models call the server.</summary>
public static class ShopCalls
{
    /// <summary>Of the hour. Lists are kept for as long as it is that in which they were loaded.</summary>
    public static long ThisMinute => TimeUtility.GetCurrentUnixTimestampMillis() / 60_000 % 60;

    /// <summary>The reply, or null once the player has read the failure and <paramref name="onFailure"/> has heard of it.</summary>
    /// <param name="repeatable">For what only reads; a purchase leaves it off, so that a second tap is dropped.</param>
    public static async Task<TReply?> ShopCallAsync<TReply>(
        this INetworkHandler network, Func<CallInvoker, AsyncUnaryCall<TReply>> call, Action<GrpcClientException> onFailure,
        bool repeatable = true, NetworkErrorNotifyRule notifyRule = NetworkErrorNotifyRule.CloseTiming)
        where TReply : class
    {
        try
        {
            return await network.CallAsync(call, notifyRule: notifyRule, repeatable: repeatable);
        }
        catch (GrpcClientException failure)
        {
            onFailure(failure);
            return null;
        }
    }
}
