namespace Varnel.Ostrel.Server.Tests;

using Grpc.Core;

static class Refusals
{
    /// <summary>Fails unless the server refuses the call, and answers what it says.</summary>
    public static string Refused(Action call)
    {
        var error = Assert.Throws<RpcException>(call);
        Assert.Equal(StatusCode.FailedPrecondition, error.StatusCode);
        return error.Status.Detail;
    }
}
