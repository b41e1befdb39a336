namespace Engine;

public static class Living
{
    /// <summary>The object itself, or null when it is null or destroyed: the only test for "still there".</summary>
    public static T? Live<T>(this T? x) where T : class => x is Thing { Destroyed: true } ? null : x;
}
