namespace Corvel.Layer;

/// <summary>The screen that texts belong to. They are shown, hidden and removed with it.</summary>
public interface ISubLayer
{
    int GetId();
}
