namespace Varnel.Ostrel;

/// <summary>What the header asks of all its tabs alike.</summary>
public interface IHeaderTab
{
    /// <summary>Until <see cref="Resume"/> the tab only remembers its last change.</summary>
    void Pause();

    void Resume();
}
