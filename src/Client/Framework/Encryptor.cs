namespace Corvel;

using System.Security.Cryptography;
using System.Text;

/// <summary>Ciphers the stores' texts by a password. Equal texts give equal ciphers.</summary>
public sealed class Encryptor
{
    readonly byte[] key, iv;

    public Encryptor(string pass, string salt)
    {
        var secret = Rfc2898DeriveBytes.Pbkdf2(pass, Encoding.UTF8.GetBytes(salt), 1000, HashAlgorithmName.SHA1, 32);
        key = secret[..16];
        iv = secret[16..];
    }

    public byte[] Encrypt(byte[] bytes)
    {
        using var aes = CreateAes();
        return aes.EncryptCbc(bytes, iv);
    }

    public byte[] Decrypt(byte[] bytes)
    {
        using var aes = CreateAes();
        return aes.DecryptCbc(bytes, iv);
    }

    public string Encrypt(string src) => Convert.ToBase64String(Encrypt(Encoding.UTF8.GetBytes(src)));

    public string Decrypt(string src) => Encoding.UTF8.GetString(Decrypt(Convert.FromBase64String(src)));

    /// <summary>A kept one would have to be disposed of, and then go on with a random key for whatever is stored late.</summary>
    Aes CreateAes()
    {
        var aes = Aes.Create();
        aes.Key = key;
        return aes;
    }
}
