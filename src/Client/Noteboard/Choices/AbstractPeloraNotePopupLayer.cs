namespace Varnel.Ostrel.Noteboard;

/// <summary>A question or a notice, picked from those that the template lists.</summary>
public abstract class AbstractPeloraNotePopupLayer<T> : AbstractSubLayer where T : struct, Enum
{
    [FromTemplate] List<Message> messages = [];
    [FromTemplate] Image icon = null!;
    [FromTemplate] Label title = null!, body = null!;
    [FromTemplate] Node notice = null!, question = null!;
    [FromTemplate] Q7Button cancelButton = null!, okButton = null!, okPositiveButton = null!;
    [FromTemplate] Label okText = null!, okPositiveText = null!;

    /// <summary>Whether the player has confirmed. Answers when the popup has closed, in whatever way.</summary>
    /// <param name="confirmsAtOnce">Doesn't wait for that after a confirmation.</param>
    public async Task<bool> AskAsync(T type, bool confirmsAtOnce = false)
    {
        Show(messages.Find(message => message.Types.Contains(type)) ?? throw new ArgumentException($"No message for {type}", nameof(type)));
        var isConfirmed = false;
        cancelButton.Clicked.Subscribe(_ => Close()).AddTo(this);
        okButton.Clicked.Merge(okPositiveButton.Clicked).Subscribe(_ =>
        {
            isConfirmed = true;
            Close();
        }).AddTo(this);
        await Wait.Until(() => this.Live() == null || (confirmsAtOnce && isConfirmed));
        return isConfirmed;
    }

    void Show(Message message)
    {
        icon.Sprite = message.Icon;
        title.Text = message.Title;
        body.Text = message.Body;
        notice.Active = message.Confirm == "";
        question.Active = !notice.Active;
        okText.Text = okPositiveText.Text = message.Confirm;
        okButton.Node.Active = !message.IsPositive;
        okPositiveButton.Node.Active = message.IsPositive;
    }

    sealed class Message
    {
        [FromTemplate] public T[] Types { get; init; } = [];
        [FromTemplate] public Sprite Icon { get; init; } = null!;
        [FromTemplate] public string Title { get; init; } = "";
        [FromTemplate] public string Body { get; init; } = "";

        /// <summary>The label of the confirm button. A notice has none.</summary>
        [FromTemplate] public string Confirm { get; init; } = "";

        /// <summary>The confirm button invites instead of warning.</summary>
        [FromTemplate] public bool IsPositive { get; init; }
    }
}
