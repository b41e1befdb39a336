namespace Varnel.Ostrel;

using Varnel.Ostrel.Master;

/// <summary>The application's services as features see them.</summary>
public interface IAppHandlers
{
    /// <summary>While set, the back key does nothing anywhere.</summary>
    bool BackKeyIgnore { get; set; }

    /// <summary>A failure leads to the title, so what was going on needn't.</summary>
    bool ReturnsToTitle { get; }

    ISceneHandler SceneHandler { get; }
    LayerHandler LayerHandler { get; }
    INetworkHandler Network { get; }
    IUserModel UserModel { get; }
    UserPrefs LocalData { get; }
    TemporaryData TemporaryData { get; }
    MasterHandler Master { get; }
    ApplicationService Service { get; }
}
