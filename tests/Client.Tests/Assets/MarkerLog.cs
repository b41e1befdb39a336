/*
 * Keeps the texts of received markers in their order for a test.
 */
namespace Client.Tests.Assets;

using Engine;

public sealed class MarkerLog : Component, IMarkerReceiver
{
    public List<string> Heard { get; } = [];

    public void Receive(string text) => Heard.Add(text);
}
