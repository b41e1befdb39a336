namespace Varnel.Ostrel.Tutorial;

/// <summary>Explains a feature by pictures and pages. Each read of its stream begins another run.</summary>
public sealed class TipProcess(LayerHandler layer, string topic, ProcessObservable.Param[] steps) : IFinisher
{
    public string Topic => topic;

    public Observable<bool> FinishObservable => new ProcessObservable(layer).Create(steps).Select(_ => true);
}
