namespace Varnel.Ostrel.Billing;

using System.Security.Cryptography;
using System.Text;

public static class HashCryptography
{
    /// <summary>The form in which the store wants account ids. It protects nothing.</summary>
    public static string CalcMd5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
