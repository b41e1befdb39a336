namespace Varnel.Ostrel;

/// <summary>An input field that reports when it is entered and when it is left.</summary>
public sealed class Q7InputField : TextInput
{
    public Signal<bool> onSelected { get; } = new();

    public override void Focus()
    {
        base.Focus();
        onSelected.Raise(true);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        onSelected.Raise(false);
    }
}
