namespace Varnel.Ostrel.Settings;

/// <summary>What the fields for login id and password have in common, where they are registered and where they are used.</summary>
public static class LoginFields
{
    /// <summary>Lets the field take printable ASCII without blanks only, and wrap what is too long for a line.</summary>
    public static void UseForLogin(this Q7InputField input, Image underLine)
    {
        input.Filter = static character => character is >= '!' and <= '~' ? character : '\0';
        input.Label.Wrap = true;
        underLine.Follow(input.onSelected);
    }
}
