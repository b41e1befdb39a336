namespace Varnel.Ostrel.Noteboard;

/// <summary>How many pages the player has written, and may have.</summary>
public sealed class MyNoteListData(string owner)
{
    public string Owner => owner;
    public ReactiveProperty<int> PageNum { get; } = new();
    public ReactiveProperty<int> PageNumMax { get; } = new();
}
