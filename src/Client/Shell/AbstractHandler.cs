namespace Varnel.Ostrel;

using Varnel.Ostrel.Master;

/// <summary>Runs a feature: owns its model and opens its screens.</summary>
public abstract class AbstractHandler(IAppHandlers handlers)
{
    protected IAppHandlers Handlers => handlers;
    protected bool BackKeyIgnore { get => handlers.BackKeyIgnore; set => handlers.BackKeyIgnore = value; }
    protected ISceneHandler SceneHandler => handlers.SceneHandler;
    protected LayerHandler LayerHandler => handlers.LayerHandler;
    protected INetworkHandler Network => handlers.Network;
    protected IUserModel UserModel => handlers.UserModel;
    protected UserPrefs LocalData => handlers.LocalData;
    protected TemporaryData TemporaryData => handlers.TemporaryData;
    protected MasterHandler Master => handlers.Master;
    protected ApplicationService Service => handlers.Service;
}
