namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;

/// <summary>A hook that is notified of what <see cref="Call.Count"/> has counted, for players and neighbours alike.</summary>
public interface ITaskListener
{
    void Counted(Call call, QuestTask task, int amount, IReadOnlyList<string> details);
}
