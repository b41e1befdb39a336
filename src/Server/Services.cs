namespace Varnel.Ostrel.Server;

using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Routing;
using Varnel.Ostrel.Server.Player;

/// <summary>The services by their names on the wire. All others answer Unimplemented.</summary>
static class Services
{
    public static readonly Dictionary<string, Action<IEndpointRouteBuilder>> All = new()
    {
        ["account.Account"] = Map<AccountService>,
        ["noauth.startup.AppStartUp"] = Map<AppStartUpService>,
        ["report.Report"] = Map<ReportService>,
    };

    static void Map<TService>(IEndpointRouteBuilder routes) where TService : class => routes.MapGrpcService<TService>();
}
