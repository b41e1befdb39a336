namespace Varnel.Ostrel;

/// <summary>
/// Keeps emoji out of a field and counts its characters beside it. The field takes two more than allowed, so that the count can turn red.
/// </summary>
public sealed class InputDataSet
{
    const int Surplus = 2;

    readonly TranslateRichText countText;
    readonly int limit;

    public InputDataSet(TextInput input, TranslateRichText countText, int maxNameLength)
    {
        this.countText = countText;
        limit = maxNameLength;
        input.Limit = maxNameLength + Surplus;
        input.RefuseEmoji();
        input.Changed.Subscribe(OnValueChanged).AddTo(input);
    }

    public void OnValueChanged(string text)
    {
        if (!TextValidator.ContainsEmoji(text)) countText.Text = text == "" ? "" : FormatCount(text.Length, limit);
    }

    /// <summary>As markup: red beyond the limit, blank without one.</summary>
    public static string FormatCount(int length, int limit)
    {
        var count = $"{length.ToString().PadLeft(limit.ToString().Length)} / {limit}";
        return limit == 0 ? "" : length > limit ? $"<color=red>{count}</color>" : count;
    }
}
