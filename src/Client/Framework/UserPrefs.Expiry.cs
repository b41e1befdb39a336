namespace Corvel;

using System.Globalization;

partial class UserPrefs<TKey>
{
    const string expiredKey = "__ExpiredKey__";

    /// <summary>When which record ends, for all players.</summary>
    Dictionary<string, string> expired = [];
    string loadedExpired = "";

    /// <summary>From now on no stored value ends.</summary>
    public void DeleteExpired()
    {
        Prefs.Delete(expiredKey);
        Save();
    }

    /// <summary>A value lasts until its last second is over.</summary>
    bool IsExpired(string key)
    {
        LoadExpired();
        return expired.TryGetValue(key, out var end) && string.CompareOrdinal(end, Stamp(Time.UtcNow)) < 0;
    }

    void SetExpiry(string key, double seconds)
    {
        LoadExpired();
        if (seconds != 0) expired[key] = Stamp(Time.UtcNow.AddSeconds(seconds));
        else if (!expired.Remove(key)) return;

        loadedExpired = encryptor.Encrypt(serializer.SerializeToString(expired));
        Prefs.Set(expiredKey, loadedExpired);
    }

    // Stamps sort like the times that they stand for.
    static string Stamp(DateTime time) => time.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    void LoadExpired()
    {
        var stored = Prefs.Get(expiredKey);
        if (stored == loadedExpired) return;

        loadedExpired = stored;
        expired = [];
        if (stored == "") return;

        try
        {
            expired = Read<Dictionary<string, string>>(expiredKey);
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
        }
    }
}
