/*
 * Asks the player to confirm and hands the answer to the caller's callback, together with a report
 * reason. OnCreate ties the buttons to whatever callback Setup has stored, and Setup fills in the
 * texts and, for a report, repeats the toggle template over Reasons. Both buttons close the popup,
 * but only OK invokes the callback.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Confirms the end of a friendship, hiding, blocking or a report, for which it also asks the reason.</summary>
[Screen(SubLayerType.FriendPopupLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class FriendPopupLayer : AbstractSubLayer
{
    /// <summary>
    /// The toggles appear in this order, and the first entry is selected at the start.
    /// </summary>
    static readonly (ReportReasonType Reason, string Label)[] Reasons =
    [
        (ReportReasonType.Spam, "スパム・宣伝目的"),
        (ReportReasonType.ViolentLanguage, "暴言・不快な書き込み（マイコード晒し等）"),
        (ReportReasonType.LeadOtherApp, "他アプリへの誘導"),
        (ReportReasonType.Impostor, "スタッフなどのなりすまし"),
        (ReportReasonType.OfferRmt, "RMTのもちかけ"),
        (ReportReasonType.ExposePersonalData, "ログイン情報・個人情報公開"),
        (ReportReasonType.OfferDating, "出会い目的での交流"),
        (ReportReasonType.Other, "その他"),
    ];

    [FromTemplate] Label titleText = null!;
    [FromTemplate] Label body = null!;
    [FromTemplate] Q7Button okButton = null!;
    [FromTemplate] Label okText = null!;
    [FromTemplate] Q7Button cancelButton = null!;
    [FromTemplate] Label cancelText = null!;
    [FromTemplate] Node toggleParent = null!;
    [FromTemplate] Q7Toggle toggleTemplate = null!;

    Action<ReportReasonType>? onOk;
    ReportReasonType currentSelected;

    public void Setup(string title, string bodyText, string ok, string cancel, Action<ReportReasonType> onOk, bool isReport)
    {
        this.onOk = onOk;
        titleText.Text = title;
        body.Node.Active = bodyText != "";
        body.Text = bodyText;
        // An empty text leaves the label as the template has it.
        if (ok != "") okText.Text = ok;
        if (cancel != "") cancelText.Text = cancel;
        toggleParent.Active = isReport;
        // The callback gets a reason here too, but it carries no choice of the player's.
        if (!isReport) return;

        foreach (var (toggle, (reason, label)) in toggleTemplate.Repeat(Reasons))
        {
            toggle.Node.Below<Label>()[0].Text = label;
            // Only switching on counts, so the toggle that goes off can't overwrite the new
            // choice.
            toggle.Changed.Where(on => on).Subscribe(_ => currentSelected = reason).AddTo(toggle);
            if (reason == Reasons[0].Reason) toggle.SetIsOnWithoutNotify(true);
        }
        // The first toggle went on without notice, so its subscription hasn't stored the reason.
        currentSelected = Reasons[0].Reason;
    }

    protected override void OnCreate()
    {
        okButton.Clicked.Subscribe(_ => onOk?.Invoke(currentSelected)).AddTo(this);
        okButton.Clicked.Merge(cancelButton.Clicked).Subscribe(_ => Close()).AddTo(this);
    }
}
