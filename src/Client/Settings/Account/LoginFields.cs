namespace Varnel.Ostrel.Settings;

/// <summary>What the fields for login id and password have in common, where they are registered and where they are used.</summary>
public static class LoginFields
{
    static readonly Color SelectColor = new Rgba(187, 144, 241), UnselectColor = new Rgba(204, 204, 204);

    /// <summary>Lets the field take printable ASCII without blanks only, and colours its line while it is selected.</summary>
    public static void UseForLogin(this Q7InputField input, Image underLine)
    {
        input.Filter = static character => character is >= '!' and <= '~' ? character : '\0';
        input.onSelected.Subscribe(selected => underLine.Color = selected ? SelectColor : UnselectColor).AddTo(input);
    }
}
