namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;

/// <summary>The player's own room.</summary>
public sealed class PotScene : AbstractScene
{
    public const string OpenLockSettingArgument = "openlocksetting";

    /// <summary>From back to front.</summary>
    static readonly string[] sky = [.. new[] { ItemType.Sky, ItemType.SkyDecoBottom, ItemType.SkyDecoTop }.Select(type => type.WireName())];

    [FromTemplate] Node room = null!;

    protected override async Task Load((string Key, object Value)[] args)
    {
        if (await ReloadAsync(true) is { } failure) throw failure;

        await ShowSkyAsync();
        var header = await AppHandlers.Service.Header.GetHeaderAsync();
        header.ShowHeader(true, animated: false);
        var potOperator = new PotOperator(interrupt: false, static () => Task.CompletedTask);
        potOperator.OnMoveFrontHeader += _ => header.MoveFront();
        await SceneHandler.AddSceneAsync(SceneType.PotMainOperation, (PotMainOperationScene.OperatorArgument, potOperator));
    }

    async Task ShowSkyAsync()
    {
        var pieces = UserModel.Pot.GetLayouts().Where(item => sky.Contains(item.Position)).OrderBy(item => Array.IndexOf(sky, item.Position));
        foreach (var item in pieces)
        {
            if (await AssetLoader.SelfPotItem.LoadAsync(item.ItemId, "").FirstAsync() is not { } piece) continue;

            foreach (var drawable in piece.Clone(room).Below<Drawable>(sleeping: true)) drawable.Order = Array.IndexOf(sky, item.Position);
        }
    }

    protected override void Open() => SoundHandler.PlayBgm(BgmType.MyPot.ToName());
}
