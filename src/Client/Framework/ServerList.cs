/*
 * Holds the connection entries that the template supplies.
 */
namespace Corvel;

public sealed class ServerList : Thing
{
    [FromTemplate] public List<ConnectInfomation> list = [];
}
