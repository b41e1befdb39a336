namespace Corvel.Develop;

/// <summary>Something with a value to look up.</summary>
public interface IContent<out T>
{
    T GetValue();
}
