/*
 * Reads and writes the node's label directly, keeping no copy.
 */
namespace Corvel.Develop;

public sealed class DebugText : Component, IContent<string>
{
    public string GetValue() => Node.Get<Label>()!.Text;

    public void Setup(string title) => Node.Get<Label>()!.Text = title;
}
