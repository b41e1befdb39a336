namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Server.World;

/// <summary>The words whose pages and comments a player doesn't want to read, as typed and in the order of adding.</summary>
public sealed class HiddenWords : Document
{
    public List<string> Words { get; set; } = [];

    public bool AreIn(string text) => Words.Exists(word => NoteText.Contains(text, word));
}
