/*
 * Checks that UserPrefs keeps values across restarts, ciphers them, survives damage, honours time
 * limits and separates users. Each test works in a temporary folder of its own, which the
 * constructor hands to the static Files and Dispose deletes. Open stands for a restart, since it
 * makes Files read the folder again before creating a store. Stored looks past the store at
 * prefs.json itself, and reports gathers what the log writes.
 */
namespace Client.Tests.Framework;

using Corvel;
using Engine;

public sealed class UserPrefsTests : IDisposable
{
    public enum Key { Token, Volume, Note, Keeper }

    const string Password = "password", Salt = "salt";
    const string Secret = "eyJ-secret-token";

    readonly string folder = Directory.CreateTempSubdirectory("store-").FullName;
    readonly List<string> reports = [];

    public UserPrefsTests()
    {
        Files.Use(folder);
        Log.Written += reports.Add;
    }

    public void Dispose()
    {
        // Log.Written is static, so a handler left behind would go on collecting other tests'
        // messages.
        Log.Written -= reports.Add;
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Values_outlive_the_program_and_lie_there_ciphered()
    {
        using (var store = new UserPrefs<Key>(Password, Salt))
        {
            store.SetString(Key.Token, Secret);
            store.SetFloat(Key.Volume, 0.25f);
            store.SetValue(Key.Note, "page 1", new Keeper { name = Secret });
            store.SetToJson(Key.Keeper, new Keeper { name = Secret });
        }

        var later = Open();

        Assert.Equal(Secret, later.GetString(Key.Token));
        Assert.Equal(0.25f, later.GetFloat(Key.Volume, 1));
        Assert.Equal(Secret, later.GetValue<Keeper>(Key.Note, "page 1", null)!.name);
        Assert.Equal(Secret, later.GetFromJson<Keeper>(Key.Keeper).name);
        // The value was stored under the key together with "page 1", so the bare key has none.
        Assert.False(later.HasKey(Key.Note));
        // Names lie in the file as plain text with the user in front; it is the values that must
        // not reveal the secret.
        Assert.Equal(["LastTimeUserKey", "default:Token", "default:Volume", "default:Note_page 1", "default:Keeper"], Stored().Keys);
        Assert.Equal("default", Stored()["LastTimeUserKey"]);
        Assert.DoesNotContain(Stored().Values, value => Reveals(value, Secret));
    }

    [Fact]
    public void What_a_late_reply_stores_while_the_program_ends_can_be_read_later()
    {
        var store = Open();
        store.Dispose();

        // Writing after Dispose must still reach the disk, as the next line reads through a
        // freshly opened store.
        store.SetString(Key.Token, Secret);

        Assert.Equal(Secret, Open().GetString(Key.Token));
    }

    [Fact]
    public void A_damaged_value_reads_as_its_default_and_harms_no_other()
    {
        var store = Open();
        store.SetString(Key.Token, Secret);
        store.SetInt(Key.Volume, 7);
        var whole = Prefs.Get("default:Token");
        var number = Prefs.Get("default:Volume");
        // The damages are nothing, invalid Base64, a lost last group of four characters, a stump
        // of 18 bytes, a changed first character, three changed bytes at offset 30, and an intact
        // value that belongs to another key.
        string[] damages = ["", "no Base64", whole[..^4], whole[..24], "A" + whole[1..], whole[..40] + "AAAA" + whole[44..], number];

        foreach (var damage in damages)
        {
            // Emptied for each damage, so that Single proves one report per bad read and none from
            // reading Volume.
            reports.Clear();
            Prefs.Set("default:Token", damage);
            Assert.Equal("none", store.GetString(Key.Token, "none"));
            Assert.Equal(7, store.GetInt(Key.Volume));
            Assert.DoesNotContain(Secret, Assert.Single(reports));
        }

        // With the whole value back it can be read again, so a failed read leaves nothing behind
        // in the store.
        Prefs.Set("default:Token", whole);
        Assert.Equal(Secret, store.GetString(Key.Token));
        Assert.Equal(7, new UserPrefs<Key>(Password, Salt).GetInt(Key.Volume));
        Assert.Equal(0, new UserPrefs<Key>("another", Salt).GetInt(Key.Volume));
    }

    [Fact]
    public void Values_end_with_their_time()
    {
        var store = Open();
        // A negative time has already run out when it is stored, which spares the test from
        // waiting.
        store.SetInt(Key.Volume, 1, expiredSec: 3600);
        store.SetInt(Key.Token, 1, expiredSec: -1);
        store.SetInt(Key.Note, 1, expiredSec: -1);

        // A store that has read nothing yet must not forget the others' times.
        store = Open();
        store.SetInt(Key.Note, 2);

        store = Open();
        // Volume still has its hour, Token has run out and gives the default 0, and Note was
        // stored anew without a limit, so it gives 2.
        Assert.Equal((1, 0, 2), (store.GetInt(Key.Volume), store.GetInt(Key.Token), store.GetInt(Key.Note)));
        Assert.False(store.HasKey(Key.Token));

        // After DeleteExpired the test expects Token to read its stored 1 again, not the default
        // 0.
        store.DeleteExpired();
        Assert.Equal(1, store.GetInt(Key.Token));
    }

    [Fact]
    public void Each_player_has_values_of_their_own()
    {
        var store = Open();
        store.SetInt(Key.Volume, 1);
        store.SetInt(Key.Token, 1);
        store.SetValue(Key.Note, "a", 1);
        store.ChangeUser("other");
        Assert.Equal(0, store.GetInt(Key.Volume));
        store.SetInt(Key.Volume, 2);

        // The reopened store starts with the user last changed to, so Volume is 2 without a call
        // to ChangeUser.
        store = Open();
        Assert.Equal(2, store.GetInt(Key.Volume));
        store.DeleteUser("default");
        store.ChangeUser("default");

        Assert.Equal(0, store.GetInt(Key.Volume));
        Assert.False(store.HasKey(Key.Token));
        Assert.Equal(["LastTimeUserKey", "other:Volume"], Stored().Keys);
    }

    /// <summary>As after a restart: everything is read from disk.</summary>
    UserPrefs<Key> Open()
    {
        Files.Use(folder);
        return new(Password, Salt);
    }

    /// <summary>
    /// Leaves out the entry "#", so the tests can compare the remaining names exactly.
    /// </summary>
    static Dictionary<string, string> Stored() =>
        Json.Read<Dictionary<string, string>>(File.ReadAllText(Path.Combine(Files.Data, "prefs.json")))!
            .Where(line => line.Key != "#").ToDictionary();

    /// <summary>
    /// Finds the secret as plain text and also behind mere Base64. Decoding never yields more bytes
    /// than there are characters, so the buffer suffices, and Latin1 turns each byte into one
    /// character, so arbitrary bytes can be searched.
    /// </summary>
    static bool Reveals(string value, string secret)
    {
        if (value.Contains(secret)) return true;

        var buffer = new byte[value.Length];
        return Convert.TryFromBase64String(value, buffer, out var length)
            && System.Text.Encoding.Latin1.GetString(buffer, 0, length).Contains(secret);
    }
}
