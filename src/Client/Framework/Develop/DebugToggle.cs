/*
 * Shows a titled switch in a row and passes its new state to onChanged, which Setup can replace
 * without subscribing again.
 */
namespace Corvel.Develop;

public sealed class DebugToggle : Component, IContent<bool>
{
    Action<bool>? onChanged;

    Toggle Toggle => Node.Get<Toggle>()!;

    public bool GetValue() => Toggle.On;

    public void Setup(string title, bool value, Action<bool>? onChanged)
    {
        Node.Find("Label")!.Get<Label>()!.Text = title;
        // Quiet, so the initial state isn't reported as a change.
        Toggle.Set(value, quiet: true);
        this.onChanged = onChanged;
    }

    protected override void OnCreate() => Toggle.Changed.Subscribe(on => onChanged?.Invoke(on));
}
