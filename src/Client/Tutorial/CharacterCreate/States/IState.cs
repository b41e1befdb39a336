namespace Varnel.Ostrel.CharacterCreate;

/// <summary>One step of character creation. Disposing it closes what it has opened.</summary>
public interface IState : IDisposable
{
    bool Finished { get; }
    State State { get; }

    /// <summary>Known once it has finished.</summary>
    State NextState { get; }

    /// <summary>Returns at once; the step goes on by itself.</summary>
    void Start();
}
