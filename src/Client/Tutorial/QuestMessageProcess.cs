namespace Varnel.Ostrel.Tutorial;

using System.Text.RegularExpressions;

/// <summary>A picture from the server that follows a quest's reward. Without a message the player taps it away.</summary>
/// <param name="messages">With escape sequences.</param>
public sealed class QuestMessageProcess(LayerHandler layer, string messages, string imagePath)
{
    public void Start()
    {
        var narrator = new Narrator(layer);
        narrator.Tips.Create(imagePath);
        if (messages != "") narrator.TellAsync(Regex.Unescape(messages)).Forget();
    }
}
