namespace Varnel.Ostrel.Tutorial;

using System.Text.RegularExpressions;

/// <summary>A picture from the server that follows a quest's reward. Without a message the player taps it away.</summary>
/// <param name="messages">With escape sequences.</param>
public sealed class QuestMessageProcess(LayerHandler layer, string messages, string imagePath) : IFinisher
{
    public Observable<bool> FinishObservable => Start();

    public Observable<bool> Start() =>
        new ProcessObservable(layer).CreateStep(new ProcessObservable.UrlParam([Regex.Unescape(messages)], imagePath)).Select(_ => true);
}
