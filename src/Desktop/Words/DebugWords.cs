/*
 * Opens developer menus, scenes and previews by a typed word. The debug menu has one handler that
 * is kept between calls, while previews are looked up by name and run on the open main scene.
 */
namespace Desktop;

using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Develop;
using Varnel.Ostrel.Home;

/// <summary>The ways to the developer's tools, which the game itself doesn't have.</summary>
static class DebugWords
{
    /// <summary>
    /// Each entry gets the main scene and returns a task. Methods that return nothing go through
    /// Begin, and "status" ignores the scene and opens its panel on the provider's layers.
    /// </summary>
    static readonly Dictionary<string, Func<PotMainOperationScene, Task>> Previews = new()
    {
        ["photo"] = hub => hub.OpenTakePhoto(),
        ["levelup"] = hub => hub.AddLevelUpLayer(),
        ["vozi"] = hub => Begin(hub.OpenItemGet),
        ["bonus"] = hub => hub.OpenVoziPurchaseBonus(playItemGet: true, playSecond: true, playSecondOnly: false),
        ["badge"] = hub => Begin(hub.ShowDebugFruitBadge),
        ["status"] = _ => OpenRoomStatusAsync(ApplicationManager.Provider!.LayerHandler),
    };

    static DebugHandler? handler;

    /// <summary>Gives the game its menu, and opens it with three fingers.</summary>
    [Word("debug")]
    static void Menu(Drive drive, string rest)
    {
        // Created only when no live handler is left, so that repeating the word doesn't add a
        // second one.
        if (handler.Live() == null) handler = DebugHandler.Create((ApplicationOperator)drive.Provider);
        // The fingers rest at the middle of the width and 0.6 of the height: (500, 1200) on a
        // screen of 1000 by 2000.
        drive.Phone.HoldThree(new(Screen.Width / 2f, Screen.Height * 0.6f), seconds: 0.6);
    }

    [Word("scene")]
    static void Scene(Drive drive, string rest) => drive.Provider.SceneHandler.LoadScene(CommandLine.ParseScene(rest));

    [Word("preview")]
    static void Preview(Drive drive, string rest)
    {
        if (!Previews.TryGetValue(rest, out var show)) throw new InvalidOperationException($"There are {string.Join(", ", Previews.Keys)}");

        var scenes = ((ApplicationOperator)drive.Provider).SceneSwitcher.AdditiveScenes;
        // Single throws unless exactly one main scene is open. The task isn't awaited, so the word
        // ends while the preview may still be opening.
        show(scenes.OfType<PotMainOperationScene>().Single()).Forget();
    }

    /// <summary>No room listens to the panel, so its commands go to the log.</summary>
    static async Task OpenRoomStatusAsync(LayerHandler layers)
    {
        layers.AddDebugLayer();
        var status = await layers.OpenAsync<DebugNestavalStatus>();
        status.Setup(poseTypes: [], hideUi: false, minCamera: 5, maxCamera: 15, currentCamera: 10,
            words => Log.Write(string.Join(' ', words), LogLevel.Log));
    }

    /// <summary>
    /// Lets a plain action stand among the tasks. What it throws reaches the caller directly, not
    /// through the task.
    /// </summary>
    static Task Begin(Action show)
    {
        show();
        return Task.CompletedTask;
    }
}
