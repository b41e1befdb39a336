namespace Varnel.Ostrel.Noteboard;

/// <summary>The player's own pages, of which one is copied into the editor.</summary>
[Screen(SubLayerType.PeloraNotePageSelectorLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class PeloraNotePageSelectorLayer : AbstractPeloraNotePagesLayer
{
    public Observable<PeloraNoteData> SelectCopySubject => PageList.SelectCopySubject;

    public void Setup(PeloraNoteFilterData filter)
    {
        PageList.SetOffsetPadding(top: 88, bottom: 200);
        FilterBar.Setup(filter, useTop: true, useBottom: false);
    }

    public override List<PeloraNoteOptionType> GetOptionTypes(PeloraNoteData noteData) => [];
}
