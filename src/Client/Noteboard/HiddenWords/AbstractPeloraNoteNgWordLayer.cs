namespace Varnel.Ostrel.Noteboard;

/// <summary>A page on which a hidden word is typed. It doesn't close over a change without asking.</summary>
public abstract class AbstractPeloraNoteNgWordLayer : AbstractSubLayer
{
    [FromTemplate] PeloraNoteInput wordInput = null!;
    [FromTemplate] Q7Button registerButton = null!;

    readonly Signal<Unit> confirmClose = new();

    /// <summary>The player wants to leave a change behind.</summary>
    public Observable<Unit> ConfirmCloseSubject => confirmClose;

    /// <summary>The word to register, as typed.</summary>
    public Observable<string> RegisterSubject => registerButton.Clicked.Select(_ => Word.Value);

    public bool IsChanged => Word.Value != Unchanged;

    protected ReactiveProperty<string> Word { get; } = new("");

    /// <summary>The text that is no change.</summary>
    protected string Unchanged { get; set; } = "";

    protected void SetupInput(string word, int maxLength)
    {
        Word.Value = word;
        wordInput.Bind(Word, maxLength);
        Word.Subscribe(_ => registerButton.Interactable = wordInput.IsValid && IsChanged).AddTo(this);
    }

    protected override void OnBack(BackReason reason)
    {
        if (!IsChanged) base.OnBack(reason);
        else if (IsStill) confirmClose.Raise(Unit.Default);
    }
}
