namespace Corvel;

/// <summary>Holds the password of the ciphered stores. It is read once at the start and given away.</summary>
public sealed class SecureParameter : Thing
{
    [FromTemplate] string _password = "";

    public string Password => _password;
}
