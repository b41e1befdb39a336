/*
 * Reads the addresses of the device's wireless and Ethernet adapters from the system. GetAllIPs
 * collects them for one family, GetIP picks the last, and the two properties remember that one.
 */
namespace Varnel.Ostrel;

using System.Net.NetworkInformation;
using System.Net.Sockets;

/// <summary>The device's own addresses.</summary>
public static class IPManager
{
    static string ipv4 = "", ipv6 = "";

    public enum Addressfam { IPv4, IPv6 }

    /// <summary>
    /// A found address is kept for the life of the process; an empty result is looked up again at
    /// the next read.
    /// </summary>
    public static string IPv4 => ipv4 != "" ? ipv4 : ipv4 = GetIP(Addressfam.IPv4);
    public static string IPv6 => ipv6 != "" ? ipv6 : ipv6 = GetIP(Addressfam.IPv6);

    /// <summary>
    /// The pattern matches neither null nor an empty list, so both give "".
    /// </summary>
    public static string GetIP(Addressfam addFam) => GetAllIPs(addFam, includeDetails: false) is [.., var last] ? last : "";

    /// <summary>Those of cables and wireless networks, or null where the system doesn't know the family.</summary>
    public static List<string>? GetAllIPs(Addressfam addFam, bool includeDetails)
    {
        if (addFam == Addressfam.IPv6 && !Socket.OSSupportsIPv6) return null;

        var family = addFam == Addressfam.IPv4 ? AddressFamily.InterNetwork : AddressFamily.InterNetworkV6;
        return
        [
            ..
            from device in NetworkInterface.GetAllNetworkInterfaces()
            where device.NetworkInterfaceType is NetworkInterfaceType.Wireless80211 or NetworkInterfaceType.Ethernet
            from address in device.GetIPProperties().UnicastAddresses
            where address.Address.AddressFamily == family
            select includeDetails && addFam == Addressfam.IPv4
                ? $"{address.Address}  {device.Name,6}{device.NetworkInterfaceType,10}"
                : address.Address.ToString(),
        ];
    }
}
