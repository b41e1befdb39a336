namespace Corvel;

/// <summary>What an enumeration's member carries in its attribute.</summary>
public interface IValue<out T>
{
    T Value { get; }
}
