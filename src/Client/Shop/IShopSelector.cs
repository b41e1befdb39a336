namespace Varnel.Ostrel.Shop;

/// <summary>Runs the screen of one theme. The shop shows one at a time, and disposes it when the player leaves.</summary>
public interface IShopSelector : IDisposable
{
    /// <summary>Builds the screens and poses the stage.</summary>
    /// <param name="reload">The player comes back from a draw or purchase.</param>
    /// <param name="onAction">Takes what the player does there.</param>
    Task LoadAsync(bool reload, LootBoxStatusType lootBoxStatus, Action<ShopAction> onAction);

    /// <summary>The theme's music, which begins before its screen if a story comes first.</summary>
    void PlayMusic();

    /// <param name="preview">A room item's animation plays first.</param>
    void DisplayLayer(bool preview);

    /// <summary>Closes the screens and empties the stage, before something else takes them.</summary>
    void Clear();

    /// <summary>True if the shop is to close the screen.</summary>
    bool OnBack();

    /// <summary>An invitation has arrived.</summary>
    void ResetStatus(bool isLocked);
}
