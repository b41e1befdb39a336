namespace Desktop;

using Varnel.Ostrel;
using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Items;

/// <summary>Words that open the dress-up scene and the layout editor as other features would.</summary>
static class DressupWords
{
    [Word("tryon")]
    static void TryOn(Drive drive, string itemIds) => Try(drive, itemIds, SceneType.Dressup);

    [Word("tryout")]
    static void TryOut(Drive drive, string itemIds) => Try(drive, itemIds, SceneType.PotLayout);

    /// <summary>Adjusts avatar 1 or 2 as character creation would.</summary>
    [Word("create")]
    static void Create(Drive drive, string number)
    {
        var outfits = drive.Provider.UserModel.Fashion.Coordinates;
        var parameter = new Varnel.Ostrel.CharacterCreate.Parameter(int.Parse(number) - 1, Count: 0, [.. outfits]);
        drive.Provider.SceneHandler.LoadScene(SceneType.Dressup, (DressupScene.CharacterCreateArgument, parameter));
    }

    /// <summary>Tries items on as a shop would, with the own room to return to.</summary>
    static void Try(Drive drive, string itemIds, SceneType scene)
    {
        var data = new TryOnData { OnBackScene = SceneType.Pot, TryOnItemIds = [.. itemIds.Split(' ')] };
        drive.Provider.TemporaryData.Add(TemporaryKey.TryOnData, data);
        drive.Provider.SceneHandler.LoadScene(scene);
    }
}
