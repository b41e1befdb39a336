namespace Client.Tests.Framework;

using Corvel.Layer;
using Engine;
using Varnel.Ostrel;

/// <summary>Writes down what the stack asks of it.</summary>
public sealed class LoggedPage : AbstractSubLayer<LayerType, DayOfWeek>
{
    public static readonly List<string> Heard = [];

    /// <summary>What the pages do in their hooks, besides writing.</summary>
    public static Func<LoggedPage, string, Task> Acts = null!;

    [FromTemplate] bool curtain;
    [FromTemplate] bool ignoreBack;

    public override bool UseCurtain => curtain;
    public override bool IgnoreBack => ignoreBack;

    /// <summary>Where the stack says it stands, and whether its texts are hidden.</summary>
    public (int Index, bool HideText) Place { get; private set; }

    protected override void OnChangeSiblingIndex(int index, bool hideText) => Place = (index, hideText);

    protected override Task OnOpen() => Hear("open");
    protected override Task Refresh() => Hear("refresh");
    protected override Task OnClose(bool force) => Hear(force ? "force" : "close");

    protected override void OnBack(BackReason reason)
    {
        Heard.Add($"{Key} {reason}");
        base.OnBack(reason);
    }

    Task Hear(string what)
    {
        Heard.Add($"{Key} {what}");
        return Acts(this, what);
    }
}
