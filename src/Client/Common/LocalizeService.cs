namespace Varnel.Ostrel;

using System.Globalization;
using System.Text.RegularExpressions;

/// <summary>Looks texts up in the table of the selected locale, "config/String_ja" for "ja". What can't be answered is null.</summary>
public sealed partial class LocalizeService(ReadOnlyReactiveProperty<string> selectedLocale) : IDisposable
{
    readonly Subject<string> changeLocale = new();
    StringTable? stringTable;
    IDisposable? subscription;

    /// <summary>Reports a new locale once its table is there.</summary>
    public Observable<string> ChangeLocaleObservable => changeLocale;

    public static Dictionary<string, object> ByPosition(object[] args) => args.Index().ToDictionary(arg => $"{arg.Index}", arg => arg.Item);

    public async Task LoadLocalizedTable()
    {
        await ReloadLocalizedTable();
        subscription ??= selectedLocale.Skip(1).SubscribeAwait(ChangeLocaleAsync);
    }

    /// <summary>False for a locale without a table; the old one stays.</summary>
    public async Task<bool> ReloadLocalizedTable()
    {
        if (await Bundle.Builtin.LoadAsync<StringTable>($"config/String_{selectedLocale.CurrentValue}") is not { } table) return false;

        stringTable = table;
        return true;
    }

    public string? GetString(string key, params object[] args) => GetStringWithParam(key, ByPosition(args));

    /// <summary>Fills placeholders such as "{0}", "{name}" or "{count:N0}".</summary>
    public string? GetStringWithParam(string key, IReadOnlyDictionary<string, object> args)
    {
        var text = stringTable?.Find(key);
        if (text == null || args.Count == 0) return text;

        var names = args.Keys.ToList();
        var numbered = Placeholder().Replace(text, found => $"{names.IndexOf(found.Value)}");
        try
        {
            return string.Format(CultureInfo.InvariantCulture, numbered, [.. args.Values]);
        }
        catch (FormatException)
        {
            // A placeholder without a value, or a malformed pattern.
            return null;
        }
    }

    public void Dispose() => subscription?.Dispose();

    async Task ChangeLocaleAsync(string locale)
    {
        if (await ReloadLocalizedTable()) changeLocale.OnNext(locale);
    }

    [GeneratedRegex(@"(?<=(?<!\{)\{)\w+")]
    private static partial Regex Placeholder();
}
