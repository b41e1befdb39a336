namespace Varnel.Ostrel.Dressup;

public static class PopupLayerExtension
{
    /// <summary>A question whose safe answer is no, so that one has the green button.</summary>
    public static Task<bool> ConfirmLossAsync(this PopupLayer popup, string body, string yes, string no)
    {
        var answer = popup.ConfirmAsync(title: "", body, yes, no);
        popup.SetSelectButtonColor(PopupLayer.SelectButtonType.GreenWhite);
        return answer;
    }
}
