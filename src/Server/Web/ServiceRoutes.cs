namespace Varnel.Ostrel.Server.Web;

using System.Reflection;
using Grpc.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Leads each gRPC call to its service. A service is mapped at its first call, since mapping all of them takes longer than the whole start.
/// </summary>
sealed class ServiceRoutes(IServiceProvider services, Action<string> log)
{
    const string StatusHeader = "grpc-status", NotImplemented = "12";

    static readonly MethodInfo map = typeof(GrpcEndpointRouteBuilderExtensions)
        .GetMethod(nameof(GrpcEndpointRouteBuilderExtensions.MapGrpcService), 1, [typeof(IEndpointRouteBuilder)])!;

    readonly Dictionary<string, Dictionary<string, RequestDelegate>> mapped = [];

    /// <summary>Every class that derives from a generated service base. All other services answer Unimplemented.</summary>
    public static IReadOnlyList<Type> All { get; } = [.. Hooks.Classes.Where(type => ContractOf(type) is not null)];

    /// <summary>The generated class that is named like the service.</summary>
    public static Type? ContractOf(Type service) => service.BaseType!.GetCustomAttribute<BindServiceMethodAttribute>()?.BindType;

    public async Task Answer(HttpContext context)
    {
        var path = context.Request.Path.Value!;
        var service = path.Split('/') is ["", var name, _] ? name : "";
        await MethodsOf(service).GetValueOrDefault(path, Unimplemented)(context);
        if (context.Response.Headers[StatusHeader] == NotImplemented) log($"{path} failed: Unimplemented");
    }

    Dictionary<string, RequestDelegate> MethodsOf(string service)
    {
        lock (mapped)
        {
            if (mapped.TryGetValue(service, out var methods)) return methods;

            var routes = new Routes(services);
            // Only the descriptors know a service's package, and they are slow to build; the paths tell namesakes apart.
            foreach (var type in All.Where(type => ContractOf(type)!.Name == service[(service.LastIndexOf('.') + 1)..]))
                map.MakeGenericMethod(type).Invoke(null, [routes]);
            methods = routes.DataSources.SelectMany(source => source.Endpoints).OfType<RouteEndpoint>()
                .Where(endpoint => endpoint.RoutePattern.Parameters.Count == 0)
                .ToDictionary(endpoint => endpoint.RoutePattern.RawText!, endpoint => endpoint.RequestDelegate!);
            return mapped[service] = methods;
        }
    }

    static Task Unimplemented(HttpContext context)
    {
        context.Response.ContentType = "application/grpc";
        context.Response.Headers[StatusHeader] = NotImplemented;
        return Task.CompletedTask;
    }

    sealed class Routes(IServiceProvider services) : IEndpointRouteBuilder
    {
        public IServiceProvider ServiceProvider => services;
        public ICollection<EndpointDataSource> DataSources { get; } = [];
        public IApplicationBuilder CreateApplicationBuilder() => new ApplicationBuilder(services);
    }
}
