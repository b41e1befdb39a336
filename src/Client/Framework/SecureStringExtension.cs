/*
 * Moves text into a SecureString and back out through an unmanaged copy.
 */
namespace Corvel;

using System.Runtime.InteropServices;
using System.Security;

public static class SecureStringExtension
{
    /// <summary>
    /// Appends to what is already there, and returns the same instance for chaining.
    /// </summary>
    public static SecureString Set(this SecureString secure, string plainText)
    {
        foreach (var letter in plainText) secure.AppendChar(letter);
        return secure;
    }

    public static string ToPlainText(this SecureString secure)
    {
        var copy = Marshal.SecureStringToGlobalAllocUnicode(secure);
        try
        {
            return Marshal.PtrToStringUni(copy, secure.Length);
        }
        finally
        {
            // Zeroes the copy before freeing it, even if the conversion throws.
            Marshal.ZeroFreeGlobalAllocUnicode(copy);
        }
    }
}
