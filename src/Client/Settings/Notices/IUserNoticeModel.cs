namespace Varnel.Ostrel.Settings;

/// <summary>The badges that tell of something new. One is shown only once its feature is open.</summary>
public interface IUserNoticeModel
{
    Observable<NoticeType> AddSubject { get; }
    Observable<NoticeType> RemoveSubject { get; }

    bool Exists(NoticeType key);

    /// <summary>Asks the server for its badges, if they aren't fresh or if forced.</summary>
    Task LoadAsync(bool force);

    /// <summary>The server will have a new badge at this time, and is asked for it then.</summary>
    void Expect(long time);

    /// <summary>The player has seen what the badges tell of.</summary>
    Task RemoveAsync(params NoticeType[] keys);

    /// <summary>Adds a badge on this device.</summary>
    void Add(NoticeType key, DateTime expireTime);
}
