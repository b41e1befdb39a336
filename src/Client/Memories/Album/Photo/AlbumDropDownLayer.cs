namespace Varnel.Ostrel.Memories;

/// <summary>What can be done with a photo. Its buttons are named after its entries.</summary>
[Screen(SubLayerType.AlbumDropDownLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class AlbumDropDownLayer : AbstractSubLayer
{
    public enum Entry { EditComment, Lock, Unlock, SavePhoto, Report, Delete }

    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button[] entries = [];

    /// <summary>Ends as cancelled if the menu closes without a choice.</summary>
    public Task<Entry> ChooseAsync(bool isMypost, bool locked) => AnswerAsync<Entry>(answer =>
    {
        Entry[] offered = isMypost
            ? [Entry.EditComment, locked ? Entry.Unlock : Entry.Lock, Entry.SavePhoto, Entry.Delete]
            : [Entry.SavePhoto, Entry.Report];
        foreach (var button in entries)
        {
            var entry = Enum.Parse<Entry>(button.Name);
            button.Node.Active = offered.Contains(entry);
            button.Clicked.Subscribe(_ => answer(entry)).AddTo(this);
        }
        entries.Append(closeButton).Select(Observable<Unit> (button) => button.Clicked).Merge().Subscribe(_ => Close()).AddTo(this);
    });
}
