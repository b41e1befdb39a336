namespace Varnel.Ostrel.Server.Web;

using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

/// <summary>Leads each gRPC call to its service. A service is mapped at its first call, since mapping all of them takes longer than the whole start.</summary>
sealed class ServiceRoutes(IServiceProvider services, Action<string> log)
{
    const string StatusHeader = "grpc-status", NotImplemented = "12";

    readonly Dictionary<string, Dictionary<string, RequestDelegate>> mapped = [];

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
            if (Services.All.TryGetValue(service, out var map)) map(routes);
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
