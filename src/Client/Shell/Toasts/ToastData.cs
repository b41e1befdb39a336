namespace Varnel.Ostrel;

/// <summary>A toast that waits to be shown.</summary>
/// <param name="DisplayTime">In seconds.</param>
public record ToastData(ToastType Type, ToastTag Tag, float DisplayTime, string Message);
