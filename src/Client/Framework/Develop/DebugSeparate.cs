/*
 * Keeps the given title as its value, without writing it to a widget.
 */
namespace Corvel.Develop;

public sealed class DebugSeparate : Component, IContent<string>
{
    string key = "";

    public string GetValue() => key;

    public void Setup(string title) => key = title;
}
