/*
 * Takes a line of text in a row and passes it to onEnter when the input raises Ended.
 */
namespace Corvel.Develop;

public sealed class DebugInputField : Component, IContent<string>
{
    Action<string>? onEnter;

    TextInput Input => Node.Get<TextInput>()!;

    public string GetValue() => Input.Text;

    public void Setup(string key, string value, Action<string>? onEnter)
    {
        Input.Text = value;
        // The key serves as the hint, if the input has a placeholder with a label.
        if (Input.Placeholder?.Get<Label>() is { } hint) hint.Text = key;
        this.onEnter = onEnter;
    }

    protected override void OnCreate() => Input.Ended.Subscribe(text => onEnter?.Invoke(text));
}
