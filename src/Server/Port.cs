namespace Varnel.Ostrel.Server;

using System.Net;
using System.Net.Sockets;

/// <summary>A free loopback port that stays reserved, so that a server which is started again is found where it was.</summary>
public sealed class Port
{
    readonly Lazy<(Socket Holder, int Number)> reserved = new(Reserve);

    public int Number => reserved.Value.Number;

    /// <summary>Only Linux lets a server listen on a port that another socket holds; elsewhere it is merely likely to stay free.</summary>
    static (Socket, int) Reserve()
    {
        var holder = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        holder.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        var number = ((IPEndPoint)holder.LocalEndPoint!).Port;
        if (!OperatingSystem.IsLinux()) holder.Dispose();
        return (holder, number);
    }
}
