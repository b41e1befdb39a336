namespace Varnel.Ostrel.Memories;

/// <summary>What can be done with a photo.</summary>
[Screen(SubLayerType.AlbumDropDownLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class AlbumDropDownLayer : AbstractMenuLayer<AlbumDropDownLayer.Entry>
{
    public enum Entry { EditComment, Lock, Unlock, SavePhoto, Report, Delete }

    /// <summary>Ends as cancelled if the menu closes without a choice.</summary>
    public Task<Entry> ChooseAsync(bool isMypost, bool locked) => ChooseAsync(isMypost
        ? [Entry.EditComment, locked ? Entry.Unlock : Entry.Lock, Entry.SavePhoto, Entry.Delete]
        : [Entry.SavePhoto, Entry.Report]);
}
