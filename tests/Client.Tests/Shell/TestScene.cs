/*
 * Writes its loading and opening into the static Heard and lets a test hold up or fail the load
 * through OnLoad; both outlive the scene.
 */
namespace Client.Tests.Shell;

using Varnel.Ostrel;

/// <summary>A scene that does what a test wants.</summary>
public sealed class TestScene : AbstractScene
{
    public static readonly List<string> Heard = [];
    public static Func<string, Task> OnLoad = static _ => Task.CompletedTask;

    protected override async Task Load((string Key, object Value)[] args)
    {
        // Trim removes the space that is left when there is no parameter.
        Heard.Add($"{SceneName} {SchemeParameter}".Trim());
        SetSchemeParameter($"from {SceneName}");
        await OnLoad(SceneName);
    }

    protected override void Open() => Heard.Add($"{SceneName} open");
}
