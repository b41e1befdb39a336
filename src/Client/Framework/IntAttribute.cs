/*
 * Attaches an integer to a field, such as an enumeration's member, readable through IValue.
 */
namespace Corvel;

[AttributeUsage(AttributeTargets.Field)]
public sealed class IntAttribute(int value) : Attribute, IValue<int>
{
    public int Value => value;
}
