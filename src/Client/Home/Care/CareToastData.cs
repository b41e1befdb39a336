namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Room;

/// <summary>A waiting toast that shows the care steps. It stays longer at the end of a cycle.</summary>
public sealed record CareToastData(ToastType Type, string Message, CareStatus Status)
    : ToastData(Type, ToastTag.None, Status.NextStep == 0 ? 5 : 3, Message);
