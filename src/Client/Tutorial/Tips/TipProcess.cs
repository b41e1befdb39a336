namespace Varnel.Ostrel.Tutorial;

/// <summary>Explains a feature by pictures and pages. Each subscription begins another run.</summary>
public sealed class TipProcess(LayerHandler layer, ProcessObservable.Param[] steps) : IFinisher
{
    public Observable<bool> FinishObservable => new ProcessObservable(layer).Create(steps).Select(_ => true);
}
