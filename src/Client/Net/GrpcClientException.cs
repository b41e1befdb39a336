namespace Varnel.Ostrel;

using Grpc.Core;

/// <summary>A failed server call as features see it.</summary>
public sealed class GrpcClientException : Exception
{
    internal const string Unreadable = "client_parse_err";

    readonly Param param;

    public GrpcClientException(Param param) => this.param = param;

    /// <summary>The call was refused or dropped.</summary>
    public GrpcClientException() : this(new Param { statusCode = -1, messageCode = "canceld", message = "canceld" }) { }

    /// <summary>Reads the detail that the server gives with a status. Fails if it is no JSON object.</summary>
    public GrpcClientException(string detail) : this(Json.Read<Param>(detail) ?? throw new FormatException("The status has no readable detail")) { }

    /// <summary>What the server says about a failed call, or the status alone.</summary>
    internal static GrpcClientException Of(RpcException error)
    {
        try
        {
            return new(error.Status.Detail);
        }
        catch (FormatException)
        {
            return new(new Param { statusCode = (int)error.StatusCode, messageCode = Unreadable, message = $"{error.StatusCode}\n{error.Status.Detail}" });
        }
    }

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
