namespace Varnel.Ostrel.Home;

/// <summary>The player's own room.</summary>
public sealed class PotScene : AbstractScene
{
    protected override async Task Load((string Key, object Value)[] args)
    {
        if (await ReloadAsync(true) is { } failure) throw failure;

        await AppHandlers.UserModel.LoadPotUpdateAsync();
        TemporaryData.Remove(TemporaryKey.FromTitleToPot);
        var header = await AppHandlers.Service.Header.GetHeaderAsync();
        header.ShowHeader(true, animated: false);
        header.VoziTab.ShowButton(false);  // there is no shop yet to lead to
    }

    protected override void Open() => SoundHandler.PlayBgm(BgmType.MyPot.ToName());
}
