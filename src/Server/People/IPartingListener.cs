namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Server.World;

/// <summary>A hook that runs when the acting player ends a friendship, also by a block.</summary>
public interface IPartingListener
{
    void Parting(Call call, long friend);
}
