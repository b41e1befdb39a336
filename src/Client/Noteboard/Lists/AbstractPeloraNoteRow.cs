namespace Varnel.Ostrel.Noteboard;

/// <summary>A row of a note list. It serves one entry after another and follows only the present one.</summary>
public abstract class AbstractPeloraNoteRow : Component, IListItem
{
    public PeloraNoteData Entry { get; private set; } = null!;

    protected AbstractPeloraNoteListLayout List { get; private set; } = null!;

    /// <summary>The subscriptions to <see cref="Entry"/>.</summary>
    protected CompositeDisposable Bindings { get; } = [];

    public void Setup(AbstractPeloraNoteListLayout list)
    {
        List = list;
        Bindings.AddTo(this);
        ListenToTaps();
    }

    public bool UpdateData(int index)
    {
        Bindings.Clear();
        Entry = List.GetNoteDataList()[index];
        Bind(index);
        return true;
    }

    protected abstract void ListenToTaps();

    protected abstract void Bind(int index);

    protected void Report(Button button, Signal<PeloraNoteData> signal) => button.Clicked.Subscribe(_ => signal.Raise(Entry)).AddTo(this);
}
