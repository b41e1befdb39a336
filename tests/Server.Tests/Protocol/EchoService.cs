/*
 * Provides a gRPC service without generated code: Method describes the call for client and server
 * alike, and Bind registers it.
 */
namespace Varnel.Ostrel.Server.Tests.Protocol;

using Google.Protobuf;
using Grpc.Core;
using Varnel.Ostrel.Proto.Master;

/// <summary>Answers a message with itself, parsed and written anew.</summary>
[BindServiceMethod(typeof(EchoService), nameof(Bind))]
public class EchoService
{
    static readonly Marshaller<PersonalityMasterList> marshaller = Marshallers.Create(
        message => message.ToByteArray(), PersonalityMasterList.Parser.ParseFrom);

    /// <summary>
    /// The name "Echo" must match the method below, which gRPC looks up by it.
    /// </summary>
    public static readonly Method<PersonalityMasterList, PersonalityMasterList> Method =
        new(MethodType.Unary, "test.Echo", "Echo", marshaller, marshaller);

    /// <summary>
    /// The framework binds with a null service just to learn the methods, so the handler may be
    /// null.
    /// </summary>
    public static void Bind(ServiceBinderBase binder, EchoService? service) =>
        binder.AddMethod(Method, service is null ? null : service.Echo);

    // virtual, or the binding doesn't find it
    public virtual Task<PersonalityMasterList> Echo(PersonalityMasterList message, ServerCallContext context) => Task.FromResult(message);
}
