namespace Varnel.Ostrel.Tutorial;

/// <summary>Explains a feature by pictures and pages. Each read of its stream begins another run.</summary>
/// <param name="marksFlag">What it reports at its end.</param>
public sealed class TipProcess(LayerHandler layer, ProcessObservable.Param[] steps, bool marksFlag) : IFinisher
{
    public Observable<bool> FinishObservable => new ProcessObservable(layer).Create(steps).Select(_ => marksFlag);
}
