namespace Varnel.Ostrel;

using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Settings;

/// <summary>The application's services as scenes see them.</summary>
public interface IApplicationProvider : IAppHandlers
{
    ExternalServerDefine ServerDefine { get; }
    AssetHandler Asset { get; }
    SoundHandler Sound { get; }
    AwsFileUploader AwsUploader { get; }
    CellSettings CellSettings { get; }

    /// <summary>The login's session; null until a server is chosen.</summary>
    NetworkSession? Session { get; }

    /// <summary>Null until the first sign-in.</summary>
    NotificationHandler? Notification { get; }

    void ApplicationQuit();

    /// <summary>Shows a failure. If another one is open, that one stays, and leads to the title if this one would have.</summary>
    void AddErrorPopup(ErrorPopupParam param);

    /// <summary>Switches to a server; null keeps the present one, or takes the first at the start.</summary>
    void UpdateNetwork(ExternalServerDefine.Server? server);

    /// <summary>Loads the player's data anew and gives what stopped it, if anything did.</summary>
    Task<Exception?> ReloadAsync(bool reloadAsset);

    /// <summary>Sets the clock by the server's if it is stale, or if forced.</summary>
    void RegularUpdate(bool force, Action callback, Action<Exception>? errorCallback);

    /// <summary>Sets the clock by the server's now. Ends also when the player is led to the title and neither callback runs.</summary>
    Task RegularUpdateAsync(Action callback, Action<Exception>? errorCallback);

    void ResetUserData();

    /// <summary>Deletes what is stored here for the present player.</summary>
    void DeleteUser();
}
