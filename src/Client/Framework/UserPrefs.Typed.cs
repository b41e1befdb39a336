/*
 * Gives the common value types their own setters and getters, which pass everything on to SetValue
 * and GetValue, where the player's prefix, the ciphering and the expiry are handled. A getter
 * returns its default if the value is missing, expired or unreadable, and doesn't store it. The
 * setters drop the result of SetValue, so a failed save shows only in the log.
 */
namespace Corvel;

partial class UserPrefs<TKey>
{
    /// <summary>
    /// The expiry counts in seconds from this call. Leaving it at 0 also removes one that an
    /// earlier call has set.
    /// </summary>
    public void SetBool(TKey key, bool value, double expiredSec = 0) => SetValue(key, value, expiredSec);
    public bool GetBool(TKey key, bool defaultValue = false) => GetValue(key, defaultValue);

    public void SetInt(TKey key, int value, double expiredSec = 0) => SetValue(key, value, expiredSec);
    public int GetInt(TKey key, int defaultValue = 0) => GetValue(key, defaultValue);

    public void SetLong(TKey key, long value, double expiredSec = 0) => SetValue(key, value, expiredSec);
    public long GetLong(TKey key, long defaultValue = 0) => GetValue(key, defaultValue);

    public void SetUlong(TKey key, ulong value, double expiredSec = 0) => SetValue(key, value, expiredSec);
    public ulong GetUlong(TKey key, ulong defaultValue = 0) => GetValue(key, defaultValue);

    public void SetFloat(TKey key, float value, double expiredSec = 0) => SetValue(key, value, expiredSec);
    public float GetFloat(TKey key, float defaultValue = 0) => GetValue(key, defaultValue);

    public void SetString(TKey key, string value, double expiredSec = 0) => SetValue(key, value, expiredSec);
    public void SetString(TKey key, string key2, string value, double expiredSec = 0) => SetValue(key, key2, value, expiredSec);
    public string GetString(TKey key, string defaultValue = "") => GetValue(key, defaultValue);
    /// <summary>
    /// Two strings after the key are a second key and the default, while a single one is the
    /// default.
    /// </summary>
    public string GetString(TKey key, string key2, string defaultValue) => GetValue(key, key2, defaultValue);

    /// <summary>Stores an object's fields as JSON. Mark its class as serializable, so that their names are watched over.</summary>
    public void SetToJson<T>(TKey key, T value, double expiredSec = 0) => SetString(key, Json.Write(value), expiredSec);

    /// <summary>Gives a new object when there is none.</summary>
    public T GetFromJson<T>(TKey key) where T : new() => Json.Read<T>(GetString(key)) ?? new T();
}
