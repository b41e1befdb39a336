namespace Varnel.Ostrel.Server.Tests;

/// <summary>Runs a server alone, for tests that kill it.</summary>
static class Program
{
    static async Task Main(string[] arguments)
    {
        await using var server = await LocalServer.StartAsync(new ServerOptions { Data = arguments[0], Population = Population.Nobody });
        Console.WriteLine(server.ApiAddress);
        await Task.Delay(Timeout.Infinite);
    }
}
