namespace Varnel.Ostrel;

/// <summary>The servers that the program may talk to. The first is the default.</summary>
public sealed partial class ExternalServerDefine : Thing
{
    [FromTemplate] List<Server> servers = [];

    public List<Server> List => servers;
    public Server Default => servers[0];
}
