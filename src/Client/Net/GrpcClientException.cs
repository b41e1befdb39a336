namespace Varnel.Ostrel;

using Grpc.Core;

/// <summary>A failed server call as features see it.</summary>
public sealed class GrpcClientException : Exception
{
    internal const string Unreadable = "client_parse_err";

    /// <summary>The status of a call that was refused or dropped here, of which there is nothing to tell.</summary>
    public const int Dropped = -1;

    readonly Param param;

    public GrpcClientException(Param param) => this.param = param;

    public GrpcClientException() : this(new Param { statusCode = Dropped, messageCode = "canceld", message = "canceld" }) { }

    /// <summary>Reads the detail that the server gives with a status. Fails if it is no JSON object.</summary>
    public GrpcClientException(string detail)
        : this(Json.Read<Param>(detail) ?? throw new FormatException("The status has no readable detail")) { }

    /// <summary>What the server says about a failed call, or the status alone.</summary>
    internal static GrpcClientException Of(RpcException error)
    {
        try
        {
            return new(error.Status.Detail);
        }
        catch (FormatException)
        {
            var message = $"{error.StatusCode}\n{error.Status.Detail}";
            return new(new Param { statusCode = (int)error.StatusCode, messageCode = Unreadable, message = message });
        }
    }

    /// <summary>The call never reached the server: it was a second tap, or stood behind one that failed.</summary>
    public bool IsDropped => StatusCode == Dropped;

    /// <summary>The player has seen a message about it, and needs no other.</summary>
    public bool IsShown { get; internal set; }

    public int StatusCode => param.statusCode;
    public string StatusMessage => param.messageCode;
    public override string Message => param.message;

    public override string ToString() => param.ToString();

    public sealed class Param
    {
        public int statusCode;
        public string messageCode = "";
        public string message = "";

        public override string ToString() => $"Q7NetworkError => StatusCode: {statusCode}, MessageCode: {messageCode}, Message: {message}";
    }
}
