namespace Varnel.Ostrel.Develop;

using System.Runtime.ExceptionServices;

/// <summary>A developer's scene that needs the game's data, and may be the first of the run.</summary>
public abstract class AbstractTestScene : AbstractScene
{
    bool listens;

    /// <summary>From a press of one finger until any finger is lifted.</summary>
    bool isTapped;

    /// <summary>Puts a template into the scene.</summary>
    protected async Task<Node> CreateAsync(string template, Vector3 position)
    {
        var created = (await Bundle.Builtin.LoadAsync<Node>(template) ?? throw new FileNotFoundException(template)).Clone(Node);
        created.Name = Path.GetFileName(template);
        created.Position = position;
        return created;
    }

    protected async Task LoadGameAsync()
    {
        Provider.UpdateNetwork(server: null);
        var failure = TimeUtility.IsValid ? null : await SignInAsync();
        failure ??= await ReloadAsync(reloadAsset: true);
        if (failure != null) ExceptionDispatchInfo.Throw(failure);
    }

    protected static Vector2 ToWorld(Vector2 point) => Camera.Main!.ToWorld(point).Flat();

    protected override void Open() => listens = true;

    protected override Task Unload()
    {
        listens = false;
        return base.Unload();
    }

    protected override void OnUpdate()
    {
        if (!listens) return;

        if (Touches.Now is [{ Phase: Phase.Began } pressed])
        {
            isTapped = true;
            TapBeginHandler(pressed.Point);
        }
        else if (Touches.Now.Any(touch => touch.Phase == Phase.Ended))
        {
            isTapped = false;
            TapEndHandler();
        }
        else if (isTapped && Touches.Now is [{ Phase: Phase.Moved } moved]) TapMoveHandler(moved.Point);
    }

    protected virtual void TapBeginHandler(Vector2 point) { }

    protected virtual void TapMoveHandler(Vector2 point) { }

    protected virtual void TapEndHandler() { }

    /// <summary>What the title would have done. A device without an account gets one.</summary>
    async Task<Exception?> SignInAsync()
    {
        var session = Provider.Session!;
        return await TitleScene.FailureOfAsync(Provider.RegularUpdateAsync)
            ?? await TitleScene.FailureOfAsync(UserModel.Account.Uid == "" ? session.SignUpAsync : session.SignInAsync);
    }
}
