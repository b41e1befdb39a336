namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto.Memories;

/// <summary>Lists all official tags, page by page. It closes when one is chosen.</summary>
[Screen(SubLayerType.MemoriesTagList, LayerType.Middle, LayerStyle.Page)]
public sealed class PhotoTagListLayer : AbstractSubLayer
{
    [FromTemplate] PhotoTagListLayout layout = null!;

    public Observable<TagInfo> SelectObservable => layout.Selected;
    public Observable<Unit> MoreObservable => layout.MoreLoad;

    public void UpdateSource(IReadOnlyList<TagInfo> tags) => layout.UpdateSource(tags);

    protected override Task OnOpen()
    {
        layout.Selected.Subscribe(_ => Close()).AddTo(this);
        return base.OnOpen();
    }
}
