namespace Corvel;

using System.Diagnostics.CodeAnalysis;
using Varnel.Ostrel;

/// <summary>
/// Each player's settings and small data, ciphered, some with an expiry. What can't be read counts as absent and stays stored.
/// </summary>
public partial class UserPrefs<TKey> : IDisposable where TKey : struct, Enum
{
    public const string DefaultUserKey = "default";
    const string LastTimeUserKey = "LastTimeUserKey";

    readonly Dictionary<TKey, string> keyCache = [];
    readonly DataSerializer serializer = new();
    readonly Encryptor encryptor;
    readonly TKey[] ofDevice;

    /// <param name="salt">Another one loses all values.</param>
    /// <param name="ofDevice">What holds for all players.</param>
    public UserPrefs(string decryptKey, string salt, params TKey[] ofDevice)
        : this(Prefs.Get(LastTimeUserKey, DefaultUserKey), decryptKey, salt, ofDevice) { }

    /// <inheritdoc cref="UserPrefs(string, string, TKey[])"/>
    public UserPrefs(string userKey, string decryptKey, string salt, params TKey[] ofDevice)
    {
        encryptor = new Encryptor(decryptKey, salt);
        this.ofDevice = ofDevice;
        ChangeUser(userKey);
    }

    /// <summary>The present player's prefix of the stored keys. A new one is kept with the next value that is stored.</summary>
    public string UserKey { get; set; }

    /// <summary>The former player's values stay, but aren't seen until the change back.</summary>
    [MemberNotNull(nameof(UserKey))]
    public void ChangeUser(string userKey)
    {
        UserKey = userKey;
        Save();
    }

    /// <summary>The player who has stored this text, the present one before others; null if there is none.</summary>
    public string? FindUser(TKey key, string value)
    {
        var ending = GetKey("", key);
        return Prefs.Keys.Where(stored => stored.EndsWith(ending, StringComparison.Ordinal)).Select(stored => stored[..^ending.Length])
            .Prepend(UserKey).FirstOrDefault(user => GetValue(GetKey(user, key), "") == value);
    }

    public void Save()
    {
        Prefs.Set(LastTimeUserKey, UserKey);
        Prefs.Save();
    }

    /// <summary>A reply that comes while the program ends may still store values.</summary>
    public void Dispose()
    {
        Save();
        GC.SuppressFinalize(this);
    }

    /// <summary>An expiry of 0 seconds is none. False if the value couldn't be saved.</summary>
    public bool SetValue<T>(TKey key, T value, double expiredSec = 0) => SetValue(GetKey(key), value, expiredSec);

    /// <inheritdoc cref="SetValue{T}(TKey, T, double)"/>
    public bool SetValue<T>(TKey key, string key2, T value, double expiredSec = 0) => SetValue(GetKeyMulti(key, key2), value, expiredSec);

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public T? GetValue<T>(TKey key, T? defaultValue) => GetValue(GetKey(key), defaultValue);

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public T? GetValue<T>(TKey key, string key2, T? defaultValue) => GetValue(GetKeyMulti(key, key2), defaultValue);

    public bool HasKey(TKey key) => HasKey(GetKey(key));

    public bool HasKey(TKey key, string key2) => HasKey(GetKeyMulti(key, key2));

    public void DeleteKey(TKey key) => DeleteKeys(GetKey(key));

    public void DeleteKey(TKey key, string key2) => DeleteKeys(GetKeyMulti(key, key2));

    /// <summary>Also deletes what lies under second keys.</summary>
    public void DeleteKey(TKey[] keys) => DeleteAll(UserKey, keys);

    /// <summary>Deletes all values of a player.</summary>
    public void DeleteUser(string userKey) => DeleteAll(userKey, EnumExtension.ToEnumerable<TKey>());

    void DeleteAll(string userKey, IEnumerable<TKey> keys)
    {
        var names = keys.Select(key => GetKey(userKey, key)).ToArray();
        DeleteKeys([.. Prefs.Keys.Where(stored => names.Any(name => $"{stored}_".StartsWith($"{name}_", StringComparison.Ordinal)))]);
    }

    string GetKey(TKey key) => GetKey(UserKey, key);

    string GetKey(string userKey, TKey key)
    {
        if (!keyCache.TryGetValue(key, out var name)) keyCache[key] = name = StoredAttribute.NameOf(key);
        return $"{(ofDevice.Contains(key) ? DefaultUserKey : userKey)}:{name}";
    }

    string GetKeyMulti(TKey key, string key2) => $"{GetKey(key)}_{key2}";

    bool HasKey(string key) => Prefs.Has(key) && !IsExpired(key);

    T? GetValue<T>(string key, T? defaultValue)
    {
        if (!HasKey(key)) return defaultValue;

        try
        {
            return Read<T>(key);
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
            return defaultValue;
        }
    }

    bool SetValue<T>(string key, T value, double expiredSec)
    {
        var text = serializer.SerializeToString(value);
        return TrySave(() =>
        {
            Prefs.Set(key, encryptor.Encrypt(text));
            SetExpiry(key, expiredSec);
        });
    }

    void DeleteKeys(params string[] keys) => TrySave(() =>
    {
        foreach (var key in keys)
        {
            Prefs.Delete(key);
            SetExpiry(key, 0);
        }
    });

    /// <summary>
    /// False after a failure, as on a full disk; the next save tries again. One save for a value and its expiry, or a crash between
    /// them would leave a new value with an old expiry.
    /// </summary>
    bool TrySave(Action change)
    {
        try
        {
            change();
            Save();
            return true;
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
            return false;
        }
    }

    T Read<T>(string key) => serializer.DeserializeForString<T>(encryptor.Decrypt(Prefs.Get(key)));
}
