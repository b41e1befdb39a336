namespace Varnel.Ostrel;

/// <summary>Marks the texts that players see. There is one language, so they come back as they are.</summary>
public static class T
{
    public static string _(string text) => text;

    public static string _(string text, params object?[] args) => string.Format(text, args);

    public static string _n(string text, string plural, int count) => text;

    public static string _n(string text, string plural, int count, params object?[] args) => string.Format(text, args);

    public static string _p(string context, string text) => text;

    public static string _p(string context, string text, params object?[] args) => string.Format(text, args);

    public static string _pn(string context, string text, string plural, int count) => text;

    public static string _pn(string context, string text, string plural, int count, params object?[] args) => string.Format(text, args);
}
