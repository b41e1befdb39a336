namespace Varnel.Ostrel.Noteboard;

/// <summary>The page on which players chat while a premium shop is set up.</summary>
[Screen(SubLayerType.PeloraNotePremiumNoteLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class PeloraNotePremiumNoteLayer : AbstractPeloraNoteThreadLayer
{
    [FromTemplate] Label headerCreateTime = null!;

    public void Setup(PeloraNoteData page, long startTime, long endTime)
    {
        ShowPage(page);
        page.Subject.Subscribe(subject => SubjectText.Text = subject).AddTo(this);
        headerCreateTime.Text = $"設置期間:{PeloraNoteUtility.FormatTime(startTime)}〜{PeloraNoteUtility.FormatTime(endTime)}";
    }
}
