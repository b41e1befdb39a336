namespace Corvel;

using System.Security.Cryptography;
using System.Text;

/// <summary>Ciphers the stores' texts by a password. Equal texts give equal ciphers.</summary>
public sealed class Encryptor : IDisposable
{
    readonly Aes aes = Aes.Create();
    readonly byte[] iv;

    public Encryptor(string pass, string salt)
    {
        var secret = Rfc2898DeriveBytes.Pbkdf2(pass, Encoding.UTF8.GetBytes(salt), 1000, HashAlgorithmName.SHA1, 32);
        aes.Key = secret[..16];
        iv = secret[16..];
    }

    public byte[] Encrypt(byte[] bytes) => aes.EncryptCbc(bytes, iv);

    public byte[] Decrypt(byte[] bytes) => aes.DecryptCbc(bytes, iv);

    public string Encrypt(string src) => Convert.ToBase64String(Encrypt(Encoding.UTF8.GetBytes(src)));

    public string Decrypt(string src) => Encoding.UTF8.GetString(Decrypt(Convert.FromBase64String(src)));

    public void Dispose() => aes.Dispose();
}
