namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Soon after a player's first gift, a friend shows them what an exchange is.</summary>
sealed class FirstProposal : ITaskListener
{
    public void Counted(Call call, QuestTask task, int amount, IReadOnlyList<string> details)
    {
        if (task == QuestTask.GiftSend && call.Get<TaskCounts>(call.Me).Ever(task) == amount && GiftDay.PickGiver(call) is { } friend)
            GiftDeed.Answer(call, friend.Owner, new ExchangeProposal());
    }
}
