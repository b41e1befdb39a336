namespace Varnel.Ostrel.Tutorial;

/// <summary>Sends the player home, where quests have opened.</summary>
public sealed class VisitProcessThird(LayerHandler layer, VisitProcessModule module) : AbstractVisitProcess(layer, module)
{
    protected override async Task RunAsync()
    {
        await WaitAsync(StartDelay);
        await TellAsync("良い調子でレベルアップしていますね♪\n一度ネスタヴァルに戻ってみましょう");
        ReturnPot();
    }
}
