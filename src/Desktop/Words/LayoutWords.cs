namespace Desktop;

using Varnel.Ostrel;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Server.Room;

/// <summary>Words for the layout editor.</summary>
static class LayoutWords
{
    /// <summary>Opens the editor as a shop would, to try room items out.</summary>
    [Word("tryout")]
    static void TryOut(Drive drive, string itemIds)
    {
        var request = new TryOnData { OnBackScene = SceneType.Pot, TryOnItemIds = [.. itemIds.Split(' ')] };
        drive.Provider.TemporaryData.Add(TemporaryKey.TryOnData, request);
        drive.Provider.SceneHandler.LoadScene(SceneType.PotLayout);
    }

    /// <summary>Fails unless the room that the server keeps holds each item, and none of those with a minus.</summary>
    [Word("furnished")]
    static void Furnished(Drive drive, string itemIds) => drive.AsPlayer(call =>
    {
        var saved = call.Get<RoomLayout>(call.Me).Items.ConvertAll(item => item.ItemId);
        if (itemIds.Split(' ').Any(id => saved.Contains(id.TrimStart('-')) == id.StartsWith('-')))
            throw new InvalidOperationException($"The saved room holds {string.Join(' ', saved)}");
    });
}
