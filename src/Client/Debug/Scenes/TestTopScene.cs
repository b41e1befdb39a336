/*
 * Connects to the default server, loads the game, then hands the debug layer the captions of
 * SceneList and loads the scene whose caption comes back.
 */
namespace Varnel.Ostrel.Develop;

/// <summary>Lists the test scenes, and some of the game's own.</summary>
public sealed class TestTopScene : AbstractTestScene
{
    /// <summary>
    /// Captions are shown in this order and also serve as keys. A repeated caption would silently
    /// replace the earlier scene.
    /// </summary>
    static readonly OrderedDictionary<string, SceneType> SceneList = new()
    {
        ["Pot (room)"] = SceneType.TestLogin,
        ["Avorin (avatar)"] = SceneType.TestAvorin,
        ["Inventory (closet)"] = SceneType.Dressup,
        ["Grpc (network)"] = SceneType.TestGrpc,
        ["Gacha (shop)"] = SceneType.Shop,
        ["Avorin Action"] = SceneType.TestAvorinAction,
        ["Thumbnail Editor"] = SceneType.TestThumbnailEditor,
        ["ZQF Viewer"] = SceneType.TestZqfViewer,
        ["LoginBonus"] = SceneType.LoginBonus,
    };

    protected override async Task Load((string Key, object Value)[] args)
    {
        // Comes before the game loads, so that it loads with the default server's user even if
        // another server was chosen earlier.
        TestLoginScene.Connect(Provider, Provider.ServerDefine.Default);
        await LoadGameAsync();
        (await OpenAsync<DebugTopLayer>()).Setup(SceneList.Keys, caption => SceneHandler.LoadScene(SceneList[caption]));
    }
}
