namespace Varnel.Ostrel.Server.World;

/// <summary>A hook that fills a feature's fields of a reply which several features share: see <see cref="Call.Gather{T}"/>.</summary>
public interface IReplyFiller<in T>
{
    /// <param name="player">Whom the reply is about; the call's own player is the one who asks.</param>
    void Fill(Call call, long player, T reply);
}
