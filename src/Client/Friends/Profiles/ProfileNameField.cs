/*
 * Wraps an input for one name, judges its length for the form around it and shows an error when an
 * edit ends empty.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>A name with its counter. It must not be empty.</summary>
public sealed class ProfileNameField : Component
{
    const int Longest = 12;

    [FromTemplate] Q7InputField input = null!;
    [FromTemplate] TranslateRichText count = null!;
    [FromTemplate] Label error = null!;

    public string Text { get => input.Text; set => input.Text = value; }
    public Observable<string> Ended => input.Ended;
    /// <summary>
    /// One to 12 characters pass; 0 and 13 do not.
    /// </summary>
    public bool IsValid => Text.Length is > 0 and <= Longest;

    protected override void OnCreate()
    {
        _ = new InputDataSet(input, count, Longest);
        input.Ended.Select(name => name == "" ? "文字が入力されていません" : "").SubscribeToText(error).AddTo(this);
    }
}
