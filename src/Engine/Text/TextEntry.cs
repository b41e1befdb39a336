namespace Engine;

using System.Globalization;

/// <summary>A fixed text with a place for one argument, "{0}". Subscribers get it at once and after every change.</summary>
public sealed class TextEntry : Observable<string>
{
    readonly Property<string> current = new("");

    [FromTemplate]
    public string Text
    {
        get;
        set
        {
            field = value;
            Report();
        }
    } = "";

    public object? Argument
    {
        get;
        set
        {
            field = value;
            Report();
        }
    }

    protected override IDisposable SubscribeCore(Observer<string> observer) => current.Subscribe(observer.Wrap());

    void Report() => current.Value = string.Format(CultureInfo.InvariantCulture, Text, Argument);
}
