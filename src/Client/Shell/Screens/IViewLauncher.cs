namespace Varnel.Ostrel;

/// <summary>Opens one screen, for somebody who needn't know where it lies.</summary>
public interface IViewLauncher<T>
{
    Task<T> Launch();
}
