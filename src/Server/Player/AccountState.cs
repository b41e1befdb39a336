namespace Varnel.Ostrel.Server.Player;

using System.Security.Cryptography;
using System.Text;
using Varnel.Ostrel.Server.World;

/// <summary>Who a player is and how they sign in.</summary>
public sealed class AccountState : Document
{
    const int Rounds = 100_000, HashSize = 32, SaltSize = 16;

    /// <summary>The credential that the client keeps.</summary>
    public string Uid { get; set; } = "";

    /// <summary>The code by which other players know this one.</summary>
    public string Mycode { get; set; } = "";
    public long CreatedAt { get; set; }

    /// <summary>The device that asked for it. Neighbours have none.</summary>
    public string DeviceId { get; set; } = "";
    public long SignedInAt { get; set; }
    public bool Withdrawn { get; set; }

    public string LoginId { get; set; } = "";
    public byte[] Salt { get; set; } = [];
    public byte[] PasswordHash { get; set; } = [];

    public byte[] RefreshHash { get; set; } = [];
    public long RefreshUntil { get; set; }

    /// <summary>Takes some hundredths of a second on purpose, so no call should wait for it.</summary>
    public static byte[] HashOf(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, HashSize);

    public static byte[] NewSalt() => RandomNumberGenerator.GetBytes(SaltSize);

    public string NewRefreshToken(long until)
    {
        var token = RandomNumberGenerator.GetHexString(64, lowercase: true);
        RefreshHash = HashOfToken(token);
        RefreshUntil = until;
        return token;
    }

    /// <summary>Tokens are long and random, so their hash needs neither salt nor rounds.</summary>
    public static byte[] HashOfToken(string token) => SHA256.HashData(Encoding.UTF8.GetBytes(token));
}
