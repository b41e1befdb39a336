namespace Varnel.Ostrel.Tutorial;

/// <summary>The first tutorial's hint in the layout editor.</summary>
public sealed class PotLayoutProcess(LayerHandler layer) : IFinisher
{
    public Observable<bool> FinishObservable => Start();

    public Observable<bool> Start() => new ProcessObservable(layer)
        .Create(["ペロリンのファッションに合うような\nインテリアを選んでみましょう\nよりこまかくアイテムを探すには\n下のタブを使うと便利です♪"])
        .Select(_ => true);
}
