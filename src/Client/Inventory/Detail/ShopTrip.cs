namespace Varnel.Ostrel.Inventory;

/// <summary>The way from an item's screen to the shop that sells it.</summary>
sealed class ShopTrip(LayerHandler layers, ISceneHandler scenes, TemporaryData temporaryData)
{
    public static string GachaScheme(string themeId, string gachaId) => $"theme_id={themeId},gacha_id={gachaId}";

    /// <summary>Asks whether to leave, unless the player is in the shop already.</summary>
    public async Task<bool> ConfirmAsync(LayerType layer) => scenes.CurrentScene == SceneType.Shop
        || await (await layers.OpenAsync<PopupLayer>(layer)).ConfirmAsync(title: "", body: "今の画面を離れてショップ画面に移動します");

    public void Go(string scheme)
    {
        if (scheme != "") temporaryData.Add(TemporaryKey.SchemeParameter, scheme);
        scenes.LoadScene(SceneType.Shop);
    }
}
