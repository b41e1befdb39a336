/*
 * Collects the protocol's file descriptors by reflection from the generated types and checks that
 * enough files, services and methods are there.
 */
namespace Varnel.Ostrel.Server.Tests.Protocol;

using System.Reflection;
using Google.Protobuf.Reflection;
using Varnel.Ostrel.Proto;

public class DescriptorTests
{
    /// <summary>All that client and game server exchange.</summary>
    public static readonly FileDescriptor[] Files = [.. typeof(Empty).Assembly.GetTypes()
        .Select(type => type.GetProperty("Descriptor", BindingFlags.Public | BindingFlags.Static)?.GetValue(null))
        .OfType<FileDescriptor>().Where(file => file.Package is not ("content" or "platform"))];

    [Fact]
    public void The_protocol_is_complete()
    {
        var services = Files.SelectMany(file => file.Services).ToArray();

        // These are lower bounds: the protocol may grow, but a file, service or method that gets
        // lost below them fails the test.
        Assert.InRange(Files.Length, 108, int.MaxValue);
        Assert.InRange(services.Length, 84, int.MaxValue);
        Assert.InRange(services.Sum(service => service.Methods.Count), 349, int.MaxValue);
    }
}
