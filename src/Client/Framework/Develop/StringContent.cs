/*
 * Wraps a fixed text so that it can stand among changing readings.
 */
namespace Corvel.Develop;

public sealed class StringContent(string text) : IContent<string>
{
    public string GetValue() => text;
}
