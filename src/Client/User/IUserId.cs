namespace Varnel.Ostrel;

/// <summary>Who is signed in.</summary>
public interface IUserId
{
    string Uid { get; }
    ulong Mid { get; }

    /// <summary>The code by which other players know this one.</summary>
    string Mycode { get; }
    string EncMycode { get; }

    /// <summary>Emits the current member id, then each change.</summary>
    Observable<ulong> ChangedMidObservable { get; }
}
