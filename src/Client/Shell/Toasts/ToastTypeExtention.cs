namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;

public static class ToastTypeExtention
{
    /// <summary>The icon of a need; none for what isn't one.</summary>
    public static ToastType ToToastType(this CareType type) => type switch
    {
        CareType.CareToilet => ToastType.Toilet,
        CareType.CareBath => ToastType.Bath,
        CareType.CareSleep => ToastType.Bed,
        CareType.CareFureai => ToastType.Fureai,
        _ => ToastType.None,
    };
}
