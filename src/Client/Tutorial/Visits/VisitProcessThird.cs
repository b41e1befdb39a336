namespace Varnel.Ostrel.Tutorial;

/// <summary>Sends the player home, where the quests' guide goes on.</summary>
public sealed class VisitProcessThird(LayerHandler layer, VisitProcessModule module) : AbstractVisitProcess(layer, module)
{
    protected override async Task RunAsync()
    {
        await TellAsync(TapGoal.On(Module.Footer.BackButton), "良い調子でレベルアップしていますね♪\n一度ネスタヴァルに戻ってみましょう");
        ReturnPot();
    }
}
