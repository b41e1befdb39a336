namespace Varnel.Ostrel;

partial class AbstractSubLayer
{
    static Func<string, string?>? localize;
    static Func<string, IReadOnlyDictionary<string, object>, string?>? localizeWithParam;

    /// <summary>Says where screens look texts up, such as in a <see cref="LocalizeService"/>. Until then they find none.</summary>
    public static void SetLocalize(Func<string, string?>? plain, Func<string, IReadOnlyDictionary<string, object>, string?>? withParam)
    {
        localize = plain;
        localizeWithParam = withParam;
    }

    public static string? Localize(string key) => localize?.Invoke(key);

    public static string? LocalizeWithParam(string key, IReadOnlyDictionary<string, object> param) => localizeWithParam?.Invoke(key, param);

    public static string? LocalizeWithParam(string key, params object[] args) => LocalizeWithParam(key, LocalizeService.ByPosition(args));
}
