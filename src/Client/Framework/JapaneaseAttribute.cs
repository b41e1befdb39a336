/*
 * Attaches a text to a field, such as an enumeration's member, readable through IValue.
 */
namespace Corvel;

[AttributeUsage(AttributeTargets.Field)]
public sealed class JapaneaseAttribute(string value) : Attribute, IValue<string>
{
    public string Value => value;
}
